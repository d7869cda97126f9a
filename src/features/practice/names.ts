import type { PaperName, PracticeAccess } from '@/client/endpoints/practice';
import { useWebT } from '@/i18n/web';
import { dotted } from '@/ui/words';

/** How the papers name the streams of the school that have papers of their own. */
const STREAMS: Partial<Record<string, 'NATURAL' | 'SOCIAL'>> = {
  NATURAL_SCIENCE: 'NATURAL',
  SOCIAL_SCIENCE: 'SOCIAL',
};

type Texts = ReturnType<typeof useWebT<'practice'>>;

/** The text for one of the school's codes, which may be newer than the app. */
const wordFor = (t: Texts, family: 'subj' | 'stream' | 'ed', code: string) =>
  t.has(family + code) ? t(family + code) : undefined;

/** "Biology · Natural science" */
const subjectName = (t: Texts, { subject, stream }: Pick<PaperName, 'subject' | 'stream'>) => {
  const name = subject ? (wordFor(t, 'subj', subject) ?? subject) : '';
  const streamName = stream && wordFor(t, 'stream', stream);
  return dotted(name, streamName);
};

/** "2015 E.C. · Round 2 · Booklet A" */
const examYear = (t: Texts, { yearEc, edition }: Pick<PaperName, 'yearEc' | 'edition'>) => {
  const pieces = (edition ?? '')
    .split(',')
    .filter(Boolean)
    .map(piece => {
      const [word, suffix] = piece.split('-');
      const name = wordFor(t, 'ed', word) ?? word.slice(0, 1) + word.slice(1).toLowerCase();
      return suffix ? `${name} ${suffix}` : name;
    });
  return dotted(`${yearEc} ${t('practiceEc')}`, ...pieces);
};

/** Names papers, and attempts at them, in the reader's language. */
export function useNames() {
  const t = useWebT('practice');
  return {
    name: (paper: Pick<PaperName, 'subject' | 'stream'>) => subjectName(t, paper),
    when: (paper: Pick<PaperName, 'yearEc' | 'edition'>) => examYear(t, paper),
  };
}

/** Says whose papers the library shows, and which. */
export function useLead() {
  const t = useWebT('practice');
  return ({ role, grades: [grade], stream, child }: PracticeAccess) => {
    const name = child?.name ?? '';
    if (role === 'teacher') return t(grade ? 'teacherLead' : 'teacherNone');
    if (!grade) return role === 'parent' ? t('childNoClass', { name }) : t('noClass');
    const own = grade === 12 && stream && STREAMS[stream];
    const streamName = own && wordFor(t, 'stream', own);
    return [
      role === 'parent' ? t('parentLead', { name }) : t('portalLead'),
      t('examFor', { grade }),
      ...(streamName ? [t('streamNote', { stream: streamName })] : []),
    ].join(' ');
  };
}
