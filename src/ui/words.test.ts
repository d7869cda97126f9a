/*
 * Pins down the text that `humanise`, `listed` and `messagePreview` give for English and Amharic
 * input, including empty input and words that merely resemble a title or a greeting.
 */
import { expect, it } from 'vitest';
import { humanise, listed, messagePreview } from '@/ui/words';

it('puts codes into words', () => {
  // A code made of separators alone ends up empty, whereas an empty or null one becomes a dash.
  expect(['VICE_PRINCIPAL', 'in-progress', '__', '', null].map(humanise)).toEqual([
    'Vice principal',
    'In progress',
    '',
    '—',
    '—',
  ]);
});

it('puts the comma of their script between words', () => {
  const lists = [['ስም', 'ስልክ ቁጥር'], ['ከመይ ሓዲርኩም', 'Birtukan'], ['Name', 'ስም'], []];
  // In both mixed pairs the comma follows the script of the word before it, and an empty list
  // gives an empty string.
  expect(lists.map(listed)).toEqual(['ስም፣ ስልክ ቁጥር', 'ከመይ ሓዲርኩም፣ Birtukan', 'Name, ስም', '']);
});

// Each row holds its name, the message, the title (empty where there is none) and the expected
// preview. The last paragraph goes as a sign-off in `The office`, which has no closing mark, but
// stays in `Bring a pen.`; after nothing but an Amharic greeting it stays even without a mark. The
// title is matched whatever its case, yet only as a whole word: `EXAM:` goes, `Exams` stays.
it.each([
  [
    'leaves out salutation, title and sign-off',
    'Dear parents,\n\nSports day moves to Friday.\n\nThe office',
    'Sports day',
    'moves to Friday.',
  ],
  [
    'keeps a last paragraph that is a sentence',
    'Hello all, see below.\r\n\r\nBring a pen.',
    '',
    'see below. Bring a pen.',
  ],
  ['keeps a salutation without a comma', 'Hi all\nCome, please.', '', 'Hi all Come, please.'],
  ['keeps a word that only begins like a salutation', 'History, today.', '', 'History, today.'],
  ['takes the title off with its colon', 'EXAM: bring a pen.', 'Exam', 'bring a pen.'],
  ['keeps a word that only begins like the title', 'Exams start Monday.', 'Exam', 'Exams start Monday.'],
  ['keeps an Amharic message that ends like a sentence', 'ሰላም።\n\nነገ ትምህርት የለም።', '', 'ሰላም። ነገ ትምህርት የለም።'],
  ['keeps one that ends in two marks', 'ሰላም፡፡\n\nነገ ትምህርት የለም፡፡', '', 'ሰላም፡፡ ነገ ትምህርት የለም፡፡'],
  ['keeps what a greeting is followed by', 'ውድ ወላጆች፣\n\nነገ ትምህርት የለም', '', 'ውድ ወላጆች፣ ነገ ትምህርት የለም'],
  ['keeps what a greeting with a full stop is followed by', 'ሰላም።\n\nነገ ትምህርት የለም', '', 'ሰላም። ነገ ትምህርት የለም'],
  ['leaves out an Amharic sign-off', 'ውድ ወላጆች፣\n\nነገ ትምህርት የለም።\n\nጽሕፈት ቤቱ', '', 'ውድ ወላጆች፣ ነገ ትምህርት የለም።'],
  ['keeps an Amharic word that only begins like the title', 'ፈተናዎች ሰኞ ይጀምራሉ።', 'ፈተና', 'ፈተናዎች ሰኞ ይጀምራሉ።'],
])('%s', (_what, body, title, preview) => expect(messagePreview(body, title)).toBe(preview));

it('keeps a last paragraph too long for a sign-off', () => {
  // With no closing mark, these 81 characters end as a sign-off might, so it is their length that
  // has to keep them.
  const long = 'x'.repeat(81);
  expect(messagePreview(`One.\n\n${long}`)).toBe(`One. ${long}`);
});
