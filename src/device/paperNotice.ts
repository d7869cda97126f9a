import { ownWords } from './ownWords';
import { notice } from './question';

/** Says that a paper comes without some of its pictures. This is for before it comes: it hides the app. */
export const tellOfMissingPictures = () => notice(ownWords.picturesMissing, ownWords.picturesMissingDetail);
