import { router } from 'expo-router';
import { ChildSwitcher } from './ChildSwitcher';
import { useChild } from './child';

interface SiblingsProps {
  studentId: string;
  /** The route's parameter that holds the child. */
  param?: string;
}

/** Whose page this is, and the way to the same page of the others. It shows where a family has several children. */
export function Siblings({ studentId, param = 'studentId' }: SiblingsProps) {
  const { children } = useChild(studentId);
  if (children.length < 2) return null;
  return (
    <ChildSwitcher
      family={children}
      selected={studentId}
      onSelect={id => router.setParams({ [param]: id })}
    />
  );
}
