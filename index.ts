import { AppRegistry } from 'react-native';
import { RootChooser } from './src/app/RootChooser';

AppRegistry.registerComponent('KovaniNativeAndroid', () => RootChooser);
