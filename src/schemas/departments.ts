/*
 * Builds the request bodies for departments, their subjects and their notices.
 */
import { changes, lazy, list, text, upTo, z } from './fields';
import { uuidSchema } from './shared';

export const createDepartmentSchema = lazy(() =>
  z.object({
    name: text(2, 120),
    description: upTo(1000).nullish(),
    headUserId: uuidSchema.nullish(),
  }),
);
/**
 * Null stays allowed for `description` and `headUserId`, as both are nullish in the record itself.
 */
export const updateDepartmentSchema = lazy(() => changes(createDepartmentSchema));

/**
 * An empty list is valid here.
 */
export const setDepartmentSubjectsSchema = lazy(() => z.object({ subjectIds: list(uuidSchema, 0, 500) }));

export const departmentNoticeSchema = lazy(() => z.object({ title: text(3, 160), body: text(3, 4000) }));
