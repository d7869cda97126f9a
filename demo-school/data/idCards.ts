/*
 * Keeps one school's identity cards, their designs and the requests for new ones, and turns a card
 * into pictures. The books read the school's records at each look, add a first card for holders
 * not seen before and leave out those who have gone. To draw a card, its holder is looked up, the
 * holder's data become the words a design can print, and drawFaces makes both sides of them. At
 * the end the sample school gets three applications and one lost card.
 */
import { randomUUID } from 'node:crypto';
import type { IdCardApplication, IdCardAudience, IdCardStatus } from '@/client/endpoints/idCards';
import { ADMISSION_TYPE_LABELS, idCardPreset, type IdCardDesign } from '@/schemas';
import { find, refuse, type School } from '../area';
import { filesOf } from './files';
import { drawFaces, type CardHolder } from './idCardFaces';
import { idOf } from './ids';
import { ago, daysAfter } from './moments';
import { fullName, type Person } from './people';
import { perSchool } from './perSchool';
import type { Pupil } from './pupils';
import type { StaffMember } from './staff';
import { activeYear } from './years';

export interface Card {
  id: string;
  audience: IdCardAudience;
  holderId: string;
  /** Which of the holder's cards it is. */
  serial: number;
  status: IdCardStatus;
  /** Why there is a new one; none for the first. */
  replacement: 'LOST' | 'RENEWED' | null;
}

/** Somebody's wish for a new card. The names are looked up when somebody reads it. */
export interface CardApplication extends Omit<IdCardApplication, 'holder' | 'feeAllowed'> {
  cardId: string;
}

export interface CardDesign {
  id: string;
  name: string;
  audience: IdCardAudience;
  isDefault: boolean;
  design: IdCardDesign;
}

/** The school’s colours and motto. */
export const LOOK = { primary: '#155a46', accent: '#d99a2b', motto: 'Learning in peace' };

const makeDesigns = (): CardDesign[] =>
  (
    [
      ['STUDENT', 'classic', 'Student card', true],
      ['STAFF', 'banner', 'Staff card', true],
      ['STUDENT', 'minimal', 'Quiet student card', false],
    ] as const
  ).map(([audience, preset, name, isDefault]) => ({
    id: idOf('card design', name),
    name,
    audience,
    isDefault,
    design: idCardPreset(preset, audience, LOOK),
  }));

/** How far the cards of these classes are. All others have theirs. */
const UNDER_WAY: Partial<Record<string, IdCardStatus>> = { '9A': 'PENDING', '8A': 'PRINTED', '7A': 'READY' };

/** The photographer missed some of them. */
const wasMissed = (place: number) => place % 17 === 5;

const capital = (word: string) => word[0] + word.slice(1).toLowerCase();
const written = (day: string) => new Date(day).toLocaleDateString('en-GB', { dateStyle: 'medium' });

/** The cards of all pupils and staff, and who has asked for a new one. */
export class CardBooks {
  readonly applications: CardApplication[] = [];
  readonly designs = makeDesigns();
  pickupPlace = 'the registrar’s office, ground floor';
  /**
   * Only grows: cards of leavers and replaced cards stay in it, each new one behind the older
   * ones.
   */
  private readonly kept: Card[] = [];
  /**
   * Everybody who has been given a first card, so that make can be called again for the same
   * person without effect.
   */
  private readonly holders = new Set<string>();

  constructor(private readonly school: School) {
    const { pupils, sections, staff } = school.records;
    const classOf = new Map(sections.map(({ id, name }) => [id, name]));
    // These calls must come before the first read of cards, which would give everybody PENDING; a
    // pupil of 8A starts with PRINTED, one of an unlisted class with DELIVERED.
    for (const { id, sectionId } of pupils.filter(({ status }) => status === 'ACTIVE')) {
      this.make('STUDENT', id, UNDER_WAY[classOf.get(sectionId) ?? ''] ?? 'DELIVERED');
    }
    // Every ninth member still waits: places 8, 17, 26 and so on.
    staff.forEach(({ id }, place) => this.make('STAFF', id, place % 9 === 8 ? 'PENDING' : 'DELIVERED'));
  }

  /** Those of everybody who is here, as the register lists their holders; a newcomer's is still to be printed. */
  get cards(): readonly Card[] {
    const { pupils, staff } = this.school.records;
    const here = pupils.filter(({ status }) => status === 'ACTIVE');
    // Reading also writes: whoever joined since the last look gets a PENDING card here, while make
    // passes over the others.
    for (const { id } of here) this.make('STUDENT', id, 'PENDING');
    for (const { id } of staff) this.make('STAFF', id, 'PENDING');
    // Worked out at each look, so somebody who comes back finds the old cards again.
    const present = new Set([...here, ...staff].map(({ id }) => id));
    return this.kept.filter(({ holderId }) => present.has(holderId));
  }

  private make(audience: IdCardAudience, holderId: string, status: IdCardStatus) {
    if (this.holders.has(holderId)) return;
    this.holders.add(holderId);
    // Follows from the holder and so stays the same at each start; a replacement needs another
    // kind of id, since its holder is the same.
    const id = idOf('card', holderId);
    this.kept.push({ id, audience, holderId, serial: 1, status, replacement: null });
  }

  /** The holder's newest card. */
  cardOf = (holderId: string) => this.cards.findLast(card => card.holderId === holderId);

  /** The old card is worth nothing any more, and a new one waits to be printed. */
  replace(card: Card, status: 'LOST' | 'RENEWED'): Card {
    // Must come before the changes below, or a lost card would get a second successor.
    if (card.status === 'LOST') refuse('CONFLICT', 'This card is recorded as lost already.');
    card.status = status;
    const { audience, holderId, serial } = card;
    const next = { id: randomUUID(), audience, holderId, serial: serial + 1 };
    // Goes to the end, where cardOf finds it first; the status that closes the old card is also
    // the reason for the new one.
    this.kept.push({ ...next, status: 'PENDING', replacement: status });
    return this.kept.at(-1)!;
  }

  private personOf({ holderId }: Card): {
    person: Person;
    place: number;
    pupil?: Pupil;
    member?: StaffMember;
  } {
    const { pupils, staff } = this.school.records;
    // Counted over all pupils, not just the active ones, so a change of status does not shift the
    // sample photographs of the rest.
    const place = pupils.findIndex(({ id }) => id === holderId);
    if (place >= 0) return { person: pupils[place], pupil: pupils[place], place };
    const member = staff.find(({ id }) => id === holderId)!;
    return { person: member, member, place: staff.indexOf(member) };
  }

  /** Whose card it is, as lists name them. */
  holderOf(card: Card) {
    const { person, place, pupil, member } = this.personOf(card);
    const section = this.school.records.sections.find(({ id }) => id === pupil?.sectionId);
    return {
      name: fullName(person),
      number: pupil?.studentNumber ?? member!.employeeNumber,
      detail: member?.jobTitle ?? section?.name ?? null,
      hasPhoto: !!pupil?.photoUrl || !wasMissed(place),
    };
  }

  /** All that a design can print about the holder of a card. */
  wordsOf(card: Card): CardHolder {
    const { records, now } = this.school;
    const { person, place, pupil, member } = this.personOf(card);
    const { name, number, detail, hasPhoto } = this.holderOf(card);
    const guardian = records.guardians.find(({ id }) => id === pupil?.guardianIds[0]);
    const [campus] = records.campuses;
    // Needs an active year: its label and last day go on the card.
    const year = activeYear(records)!;
    // The serial makes the square code of a replacement differ: number 1042 gives 1042-1, then
    // 1042-2.
    const cardNumber = `${number}-${card.serial}`;
    // What a holder lacks stays undefined or null and prints no line, such as the birth date of
    // staff. The factor 47 shares no divisor with 360, so hues repeat only after 360 places; place
    // 10 gives 470 − 360 = 110.
    return {
      code: cardNumber,
      photoHue: hasPhoto ? (place * 47) % 360 : null,
      words: {
        fullName: name,
        nameAmharic: person.amharicName,
        idNumber: number,
        gender: capital(person.gender),
        dateOfBirth: pupil && written(pupil.dateOfBirth),
        gradeClass: detail,
        admissionType: ADMISSION_TYPE_LABELS[(pupil?.admissionType ?? 'REGULAR') as 'REGULAR'],
        jobTitle: member?.jobTitle,
        bloodGroup: pupil?.bloodGroup,
        phone: member?.phone,
        emergencyPhone: guardian?.phone ?? campus.phone,
        schoolName: records.school.name,
        schoolAddress: `${campus.address}, ${campus.city}`,
        schoolPhone: campus.phone,
        schoolEmail: campus.email,
        email: campus.email,
        validUntil: year.label,
        issuedOn: written(daysAfter(now(), 0)),
        expiresOn: written(year.endsOn),
        academicYear: year.label,
        cardNumber,
      },
    };
  }

  holderIdOf = ({ cardId }: CardApplication) => find(this.cards, cardId, 'card').holderId;

  /** An application as people read it. */
  describe({ cardId, ...application }: CardApplication): IdCardApplication {
    const card = find(this.cards, cardId, 'card');
    const { name, number, detail } = this.holderOf(card);
    // The card's id is left out; feeAllowed follows from the audience and is true for pupils
    // alone.
    return { ...application, holder: { name, number, detail }, feeAllowed: card.audience === 'STUDENT' };
  }

  facesOf(design: IdCardDesign, card: Card) {
    const files = filesOf(this.school);
    return drawFaces(design, this.wordsOf(card), id => files.addressOf(files.find(id)));
  }

  /** The card as it is printed now: in the design that its audience uses. */
  draw(card: Card) {
    // Each audience must keep a default design, or there is nothing to draw with; the first that
    // fits is used.
    const { design } = this.designs.find(
      ({ audience, isDefault }) => audience === card.audience && isDefault,
    )!;
    return {
      name: this.holderOf(card).name,
      orientation: design.orientation,
      ...this.facesOf(design, card),
    };
  }
}

export const idCardsOf = perSchool(school => {
  const books = new CardBooks(school);
  const { records, now } = school;
  // A list of its own, taken before replace changes a status, so the positions below hold still.
  // They need at least 81 delivered cards.
  const delivered = books.cards.filter(({ status }) => status === 'DELIVERED');
  const [first, second, third] = [delivered[3], delivered[44], delivered.findLast(card => card)!];
  books.replace(delivered[80], 'LOST');
  // The first applicant must be a pupil with a known guardian, in whose name the request is made.
  const parent = records.guardians.find(({ id }) =>
    records.pupils.find(pupil => pupil.id === first.holderId)?.guardianIds.includes(id),
  )!;
  const apply = (card: Card, application: Omit<CardApplication, 'id' | 'cardId' | 'status'>) =>
    books.applications.push({
      ...application,
      id: idOf('card application', card.holderId),
      cardId: card.id,
      status: 'PENDING',
    });
  apply(first, {
    reason: 'LOST',
    place: 'On the school bus',
    happenedOn: daysAfter(now(), -4),
    details: 'The driver has looked under every seat.',
    createdAt: ago(now(), '3d 18:20'),
    requestedBy: { as: 'GUARDIAN', name: fullName(parent) },
  });
  apply(second, {
    reason: 'DAMAGED',
    createdAt: ago(now(), '1d 12:05'),
    requestedBy: { as: 'OFFICE', name: 'Registrar' },
  });
  apply(third, {
    reason: 'STOLEN',
    place: 'Merkato',
    happenedOn: daysAfter(now(), -1),
    createdAt: ago(now(), '50m'),
    requestedBy: { as: 'SELF' },
  });
  return books;
});
