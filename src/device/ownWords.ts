/** What the phone's facilities say by themselves. The app puts it into the language that it speaks. */
export const ownWords = {
  /** What somebody presses who has read a notice. */
  understood: 'OK',
  picturesMissing: '',
  picturesMissingDetail: '',
};
