/**
 * Turns role codes into words for the screen: roleLabel words a single code, and roleList joins
 * several labels into one phrase, with capitals only at its start and in acronyms.
 */
const ACRONYMS = ['HR', 'IT', 'CMS'];

const capital = (text: string) => text.charAt(0).toUpperCase() + text.slice(1);

/** "HR_MANAGER" as "HR manager". */
export function roleLabel(code: string): string {
  const words = code.trim().split('_').filter(Boolean);
  // A code of underscores alone leaves no words, so it is shown as it stands rather than as a
  // blank.
  if (!words.length) return code;
  return words
    .map((word, index) => {
      if (ACRONYMS.includes(word.toUpperCase())) return word.toUpperCase();
      return index ? word.toLowerCase() : capital(word.toLowerCase());
    })
    .join(' ');
}

/** "Principal, HR manager and teacher" */
export function roleList(codes: readonly string[]): string {
  const labels = codes.map((code, index) => {
    const label = roleLabel(code);
    // Two capitals at the start mark an acronym: "CMS editor" stays, while "Teacher" becomes
    // "teacher" after the first place.
    return index && !/^[A-Z]{2}/.test(label) ? label.charAt(0).toLowerCase() + label.slice(1) : label;
  });
  // Taken off first, so that labels holds only what goes before "and". An empty list gives an
  // empty text.
  const last = labels.pop() ?? '';
  return labels.length ? `${labels.join(', ')} and ${last}` : last;
}
