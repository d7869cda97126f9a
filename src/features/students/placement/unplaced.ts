/** A year group with children who have no class yet. */
export interface UnplacedGroup {
  gradeLevelId: string;
  gradeLevelName: string;
  unplaced: number;
  placesLeft: number;
  sections: {
    id: string;
    name: string;
    capacity: number;
    enrolledCount: number;
    placesLeft: number;
  }[];
}

export interface Unplaced {
  total: number;
  /** The year that they are enrolled for. */
  academicYear: { label: string };
  groups: UnplacedGroup[];
}
