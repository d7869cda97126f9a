import { Alert } from 'react-native';

export type Question = {
  title: string;
  message?: string;
  yes: string;
  no: string;
  /** The yes takes something away for good. */
  destructive?: boolean;
};

/** Asks a question over everything else; only one of its two buttons answers it. */
export const ask = ({ title, message, yes, no, destructive }: Question) =>
  new Promise<boolean>(answer =>
    Alert.alert(title, message, [
      { text: no, style: 'cancel', onPress: () => answer(false) },
      { text: yes, style: destructive ? 'destructive' : 'default', onPress: () => answer(true) },
    ]),
  );

/** Says something over everything else, until it is dismissed; without words, nothing. */
export const notice = (title: string, message?: string, button = 'OK') =>
  new Promise<void>(dismissed =>
    title ? Alert.alert(title, message, [{ text: button, onPress: () => dismissed() }]) : dismissed(),
  );
