import { notice } from './question';

let words: [title: string, message: string] = ['', ''];

/** Says how people are told, in the language of the app, that a paper comes without some of its pictures. */
export const nameMissingPictures = (title: string, message: string) => {
  words = [title, message];
};

/** Before the paper comes: it hides the app. */
export const tellOfMissingPictures = () => notice(...words);
