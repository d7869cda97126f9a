/*
 * Keeps, for each school, the windows in which a grade chooses its stream and one form for each
 * pupil who was asked. A window and its blank forms are made together by invite, both for the
 * grade 11 example at the start and whenever open is called. Both lists live in memory and are
 * handed out as they are, so a change to a window or form is seen by everyone who reads them.
 */
import { randomUUID } from 'node:crypto';
import { readStreams, type StreamOption } from '@/domain/streams';
import type { School } from '../area';
import { idOf } from './ids';
import { daysAfter } from './moments';
import { perSchool } from './perSchool';
import { pupilsOf, type Pupil } from './pupils';

interface Window {
  id: string;
  yearId: string;
  gradeId: string;
  status: 'OPEN' | 'CLOSED';
  opensOn: string;
  closesOn: string;
  /**
   * Places by stream. A stream may be absent: the first window names only NATURAL_SCIENCE.
   */
  capacities: Record<string, number>;
  guidance: string | null;
}

interface Preference {
  id: string;
  windowId: string;
  pupilId: string;
  firstChoice: string | null;
  secondChoice: string | null;
  rationale: string | null;
  intendedField: string | null;
  status: 'NOT_STARTED' | 'SUBMITTED' | 'ASSIGNED';
  assignedStream: string | null;
  decisionNote: string | null;
}

/** Who chose which stream. Grade 11 is being asked; most have answered. */
export const streamsOf = perSchool(makeStreams);

/**
 * Has to be a hoisted function, because streamsOf uses it further up while the module loads.
 */
function makeStreams({ records, now }: School) {
  const windows: Window[] = [];
  const preferences: Preference[] = [];

  // Returns the same objects that it puts into preferences, so the caller can fill in the answers
  // afterwards.
  const invite = (window: Window): Preference[] => {
    const pupils = records.sections
      .filter(({ gradeId, yearId }) => gradeId === window.gradeId && yearId === window.yearId)
      .flatMap(({ id }) => pupilsOf(records, id));
    const invited = pupils.map((pupil): Preference => ({
      id: idOf('stream preference', `${window.id} ${pupil.id}`),
      windowId: window.id,
      pupilId: pupil.id,
      firstChoice: null,
      secondChoice: null,
      rationale: null,
      intendedField: null,
      status: 'NOT_STARTED',
      assignedStream: null,
      decisionNote: null,
    }));
    // Windows go in at the front, forms at the back. That is why formOf searches from the end to
    // get a pupil's newest form.
    windows.unshift(window);
    preferences.push(...invited);
    return invited;
  };

  const eleven = records.grades.find(({ sequence }) => sequence === 11);
  // A school without a grade 11 starts with no windows and no forms.
  if (eleven) {
    invite({
      id: idOf('stream window', eleven.id),
      yearId: records.years[0].id,
      gradeId: eleven.id,
      status: 'OPEN',
      opensOn: daysAfter(now(), -6),
      closesOn: daysAfter(now(), 8),
      capacities: { NATURAL_SCIENCE: 18 },
      guidance: 'Talk to your form tutor before you choose.',
    }).forEach((preference, index) => {
      // The first is the pupil that people sign in as: she still has to choose.
      if (index % 5 === 0) return;
      // The answers follow from the index, so they come out the same each time. Index 3 gives 3 %
      // 7 = 3, so science first, social science second and medicine as the field; index 8 gives 1,
      // so social science first, and no second choice because 8 % 4 is 0.
      const isScience = index % 7 > 1;
      const [first, second] = isScience
        ? ['NATURAL_SCIENCE', 'SOCIAL_SCIENCE']
        : ['SOCIAL_SCIENCE', 'NATURAL_SCIENCE'];
      Object.assign(preference, {
        status: 'SUBMITTED',
        firstChoice: first,
        secondChoice: index % 4 ? second : null,
        intendedField: index % 3 ? null : isScience ? 'medicine' : 'law',
        rationale: index % 6 === 1 ? 'My best marks are in these subjects, and I enjoy them most.' : null,
      } satisfies Partial<Preference>);
    });
  }

  return {
    offered: readStreams(null) as StreamOption[],
    windows,
    preferences,
    open: (sent: Omit<Window, 'id' | 'status'>) => {
      for (const window of windows) {
        // Leaves at most one open window for a grade in a year. It must run before invite adds the
        // new window to this list, or that one would be closed too.
        if (window.yearId === sent.yearId && window.gradeId === sent.gradeId) window.status = 'CLOSED';
      }
      const window: Window = { ...sent, id: randomUUID(), status: 'OPEN' };
      return { window, invited: invite(window).length };
    },
    /** The form of a pupil who was asked, the newest if there were several. */
    formOf: ({ id }: Pupil) => preferences.findLast(({ pupilId }) => pupilId === id),
    windowOf: ({ windowId }: Preference) => windows.find(({ id }) => id === windowId)!,
  };
}
