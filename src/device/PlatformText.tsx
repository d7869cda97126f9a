export { Text as PlatformText, type TextProps as PlatformTextProps } from 'react-native';
