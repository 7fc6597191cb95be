import { registerRootComponent } from 'expo';
import { Platform } from 'react-native';
import { App } from './app/App';
import { shell } from './app/screens/screens';

const start = () => registerRootComponent(App);

// The browser's page has a start picture of its own, which stays until the app has its first screen.
if (Platform.OS === 'web') shell.load().then(start, start);
else start();
