/*
 * Gives the portal's two club pages: an overview of a child's memberships, activities,
 * applications and open clubs, and a page for one club. Both find the child through childOf, read
 * the school's club books and shape clubs with describe and activities with post. Activities are
 * shown only for clubs the child is a member of.
 */
import { find, type Area } from '../../area';
import { clubsOf, type Activity, type Club } from '../../data/clubs';
import { filesOf } from '../../data/files';
import { daysAfter } from '../../data/moments';
import { fullName } from '../../data/people';
import { childOf } from '../../data/pupils';

/** The clubs that a child is in, has asked to join or could join. */
const clubs: Area = school => {
  const { records, now, get } = school;

  const describe = (club: Club) => {
    // Takes the staff id, code and active flag off what families receive. The capacity is taken
    // out too, and put back by name below.
    const { capacity: _, staffId, code: __, isActive: ___, ...rest } = club;
    const books = clubsOf(school);
    // A club without a staffId passes that empty value on as supervisorName, and no staff member
    // is looked up.
    return {
      ...rest,
      capacity: club.capacity,
      memberCount: books.membersOf(club.id).length,
      isFull: books.placesLeft(club) === 0,
      logoUrl: null,
      supervisorName: staffId && fullName(find(records.staff, staffId)),
      questionCount: books.questions.filter(({ clubId }) => clubId === club.id).length,
    };
  };
  const post = ({ photoFileIds, ...activity }: Activity) => ({
    ...activity,
    photos: photoFileIds.map(id => {
      // Turns a stored file id into an address the page can load. The thumbnail is the same
      // picture at the same address.
      const url = filesOf(school).addressOf(filesOf(school).find(id));
      return { id, url, thumbnailUrl: url };
    }),
  });

  get('/portal/children/:id/clubs', { can: 'club:view' }, ({ account, params }) => {
    const child = childOf(records, account, params.id);
    const books = clubsOf(school);
    const memberships = books.memberships.filter(({ pupilId }) => pupilId === child.id);
    const isIn = (club: string) => memberships.some(({ clubId }) => clubId === club);
    // A club the child has applied to is still among the available ones, since only membership
    // removes it. Memberships look the club up among all clubs, so one that is no longer active
    // keeps its name here.
    return {
      memberships: memberships.map(({ id, role, clubId }) => {
        const { name, meetingSchedule, meetingPlace } = find(books.clubs, clubId);
        return { id, role, club: { id: clubId, name, meetingSchedule, meetingPlace } };
      }),
      activities: books.activities.filter(({ clubId }) => isIn(clubId)).map(post),
      available: books.clubs.filter(({ id, isActive }) => isActive && !isIn(id)).map(describe),
      applications: books.applications
        .filter(({ pupilId }) => pupilId === child.id)
        .map(({ id, clubId, status, createdAt, decisionNote }) => ({
          id,
          clubId,
          status,
          createdAt,
          decisionNote,
          club: { name: find(books.clubs, clubId).name },
        })),
    };
  });

  get('/portal/children/:id/clubs/:club', { can: 'club:view' }, ({ account, params }) => {
    const child = childOf(records, account, params.id);
    const books = clubsOf(school);
    const club = find(books.clubs, params.club, 'club');
    // One test for both lists, since memberships and applications each carry a clubId and a
    // pupilId.
    const own = ({ clubId, pupilId }: { clubId: string; pupilId: string }) =>
      clubId === club.id && pupilId === child.id;
    const membership = books.memberships.find(own);
    // A child may have applied more than once; the last entry in the list is the one that counts.
    const application = books.applications.findLast(own);
    // Without a membership the filter lets nothing through, so upcoming and past are both empty.
    // It also makes a new array, so the sort leaves the order of the books alone.
    const posts = books.activities
      .filter(({ clubId }) => membership && clubId === club.id)
      .sort((a, b) => (a.heldOn < b.heldOn ? -1 : 1))
      .map(post);
    // An activity held today counts as upcoming. The posts run from the oldest on, so the past
    // ones are reversed to begin with the most recent.
    const today = daysAfter(now(), 0);
    return {
      club: describe(club),
      membership: membership ? { role: membership.role } : null,
      application: application ? { status: application.status } : null,
      upcoming: posts.filter(({ heldOn }) => heldOn >= today),
      past: posts.filter(({ heldOn }) => heldOn < today).reverse(),
    };
  });
};

export default clubs;
