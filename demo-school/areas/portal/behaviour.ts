/*
 * Shows a family the notes and incidents written down about one child, with a short standing
 * counted from them. Everything is filtered by the child that childOf finds for the account, and
 * the ids of the pupil and of whoever wrote an entry are taken off before it is sent.
 */
import type { Area } from '../../area';
import { behaviourOf } from '../../data/behaviour';
import { daysAfter } from '../../data/moments';
import { childOf } from '../../data/pupils';

/** What the school has written down about a child, for the family and the child. */
const behaviour: Area = school => {
  const { records, now, get } = school;

  get('/portal/children/:id/behaviour', { can: 'student:view' }, ({ account, params }) => {
    const child = childOf(records, account, params.id);
    const books = behaviourOf(school);
    const today = daysAfter(now(), 0);
    // Confidential incidents are left out here, before anything is counted, so neither the list
    // nor the standing hints at them.
    const incidents = books.incidents.filter(
      ({ pupilId, isConfidential }) => pupilId === child.id && !isConfidential,
    );
    // A dismissed incident stays in the list but not in the count. A sanction without an end lasts
    // for its first day only: one that starts on the 10th counts on the 10th and not on the 11th.
    // With neither date it counts until it is completed.
    return {
      standing: {
        incidents: incidents.filter(({ status }) => status !== 'DISMISSED').length,
        sanctionsInEffect: incidents
          .flatMap(({ actions }) => actions)
          .filter(
            ({ status, startsOn, endsOn }) =>
              status !== 'COMPLETED' &&
              (!startsOn || startsOn <= today) &&
              (endsOn ?? startsOn ?? today) >= today,
          ).length,
      },
      notes: books.notes
        .filter(({ pupilId }) => pupilId === child.id)
        .map(({ pupilId: _, authorId: __, ...note }) => note),
      incidents: incidents.map(({ pupilId: _, reporterId: __, ...incident }) => incident),
    };
  });
};

export default behaviour;
