import { RootChooser } from '@kovani/app/app/RootChooser';
import { AppRegistry } from 'react-native';

AppRegistry.registerComponent('KovaniNativeAndroid', () => RootChooser);
