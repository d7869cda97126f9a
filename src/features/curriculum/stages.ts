import type { GradeLevel } from '@/client/endpoints/academic';

/** The youngest first. Kindergarten goes by two names. */
const ORDER = [['PRE_PRIMARY', 'KINDERGARTEN'], ['PRIMARY'], ['MIDDLE'], ['SECONDARY'], ['PREPARATORY']];
const rankOf = (stage: string) => {
  const rank = ORDER.findIndex(names => names.includes(stage));
  return rank < 0 ? ORDER.length : rank;
};

/** Year groups by stage, the youngest first; stages of other names come last, as they stand in the answer. */
export function byStage<Level extends Pick<GradeLevel, 'stage' | 'sequence'>>(levels: readonly Level[]) {
  const stages = [...new Set(levels.map(({ stage }) => stage))].sort((a, b) => rankOf(a) - rankOf(b));
  return stages.map(
    stage =>
      [stage, levels.filter(level => level.stage === stage).sort((a, b) => a.sequence - b.sequence)] as const,
  );
}
