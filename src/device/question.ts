import { Alert, AppState, type AlertButton, type NativeEventSubscription } from 'react-native';
import { ownWords } from '@/device/ownWords';
import { noteAnswer, startReading } from '@/device/unread';

export type Question = {
  title: string;
  message?: string;
  yes: string;
  no: string;
  /** The yes takes something away for good. */
  destructive?: boolean;
};

type Answer = (isYes: boolean) => void;

/** Android shows one dialog at a time: the next one would take it away unanswered. */
let last: Promise<unknown> = Promise.resolve();

/** Shows a dialog after the one that stands, and gives its answer. What the phone itself takes away is a no. */
function show(title: string, message: string | undefined, buttons: (answer: Answer) => AlertButton[]) {
  const turn = last.then(() => {
    let times = 0;
    let returns: NativeEventSubscription;
    return new Promise<boolean>(answer => {
      const draw = () => {
        const time = ++times;
        const isRead = startReading();
        const answerOnceRead: Answer = isYes => {
          if (!isRead()) return draw();
          noteAnswer();
          answer(isYes);
        };
        Alert.alert(title, message, buttons(answerOnceRead), {
          onDismiss: () => time === times && answer(false),
        });
      };
      // One that comes while the app is not in front is dropped, and nobody hears of it.
      returns = AppState.addEventListener('change', state => state === 'active' && draw());
      draw();
    }).finally(() => returns.remove());
  });
  last = turn;
  return turn;
}

/** Asks a question over everything else; only one of its two buttons answers it. */
export const ask = ({ title, message, yes, no, destructive }: Question) =>
  show(title, message, answer => [
    { text: no, style: 'cancel', onPress: () => answer(false) },
    { text: yes, style: destructive ? 'destructive' : 'default', onPress: () => answer(true) },
  ]);

/** Says something over everything else, until it is dismissed; without words, nothing. */
export const notice = async (title: string, message?: string) => {
  if (title)
    await show(title, message, answer => [{ text: ownWords.understood, onPress: () => answer(true) }]);
};
