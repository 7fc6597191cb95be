import { createNativeStackNavigator } from '@react-navigation/native-stack';

/** The screens that lie on one another, with the phone's own transitions and back gesture. */
export const Stack = createNativeStackNavigator();
