import { Text } from 'react-native';
import type { ViewOf } from '../../components/ScreenHost';
import type { Splash } from './Splash';

export const SplashView = (_: ViewOf<Splash>) => <Text>Tornavi Smart</Text>;
