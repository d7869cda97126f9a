import { useState } from 'react';
import { useChange, type Words } from '@/ui/useChange';
import { useForm } from '@/ui/useForm';
import { useHeldSheet } from '@/ui/useHeldSheet';

interface EditorOptions<Form, Given> {
  start: Form;
  save: (form: Form, given: Given) => Promise<unknown>;
  done: Words | ((given: Given) => Words);
  onClose: () => void;
}

/** Writes a record of the website in a sheet, which closes once the record is saved. */
export function useEditor<Form extends object, Given = void>({
  start,
  save,
  done,
  onClose,
}: EditorOptions<Form, Given>) {
  const [initial] = useState(start);
  const [form, change] = useForm(initial);
  const { run, busy, isBusyWith, isDone, failure } = useChange((given: Given) => save(form, given), {
    touches: [['site-admin']],
    done: (_, given) => (typeof done === 'function' ? done(given) : done),
    failed: 'Not saved',
    onDone: onClose,
  });
  return {
    form,
    /** What is on its way to the website stays as it is on the screen. */
    edit: (changed: Partial<Form>) => {
      if (!busy) change(changed);
    },
    save: run,
    busy,
    isBusyWith,
    failure,
    close: useHeldSheet(form !== initial && !isDone, onClose),
  };
}
