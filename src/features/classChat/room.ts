import type { Enrolment } from '@/features/portal/child';

export interface ClassChatRoom {
  roomId?: string | null;
  sectionId: string;
  /** A class's own, when absent. */
  kind?: RoomKind | null;
  sectionName: string;
  academicYearId: string;
  academicYearLabel: string;
  /** It takes messages: its year is not over. */
  isOpen: boolean;
}

export type RoomKind = 'CLASS' | 'GRADE';

export interface ClassChatMessage {
  id: string;
  createdAt: string;
  authorUserId: string;
  authorName: string;
  isMine: boolean;
  body: string;
  replyTo: { authorName: string; body: string } | null;
  reactions: { emoji: string; count: number; mine: boolean }[];
}

export interface ClassChat {
  room: ClassChatRoom;
  /** The oldest first. */
  items: ClassChatMessage[];
}

export const idOf = ({ roomId, sectionId }: ClassChatRoom) => roomId ?? sectionId;
export const isOfGrade = ({ kind }: ClassChatRoom) => kind === 'GRADE';

/** The rooms of one kind; without any for whole grades there is but one kind. */
export const roomsOf = (rooms: readonly ClassChatRoom[], kind: RoomKind) =>
  rooms.some(isOfGrade) ? rooms.filter(room => isOfGrade(room) === (kind === 'GRADE')) : rooms;

/** A parent reads the rooms of all the children; those of the child that the page is about come first. */
export function ownFirst(rooms: readonly ClassChatRoom[], enrolment?: Enrolment | null) {
  if (!enrolment) return rooms;
  const { section, gradeLevel, academicYear } = enrolment;
  const isOwn = ({ sectionName, academicYearLabel }: ClassChatRoom) =>
    academicYearLabel === academicYear.label && [section?.name, gradeLevel.name].includes(sectionName);
  return [...rooms.filter(isOwn), ...rooms.filter(room => !isOwn(room))];
}

/** The chosen room, else the one of its year, else the present one. */
export const roomToShow = (rooms: readonly ClassChatRoom[], chosen?: ClassChatRoom) =>
  rooms.find(room => chosen && idOf(room) === idOf(chosen)) ??
  rooms.find(({ academicYearId }) => academicYearId === chosen?.academicYearId) ??
  rooms.find(({ isOpen }) => isOpen) ??
  rooms[0];
