import { useState } from 'react';

/** What a form holds, and a way to change some of it: `const [form, change] = useForm(NEW)`. */
export function useForm<Fields extends object>(initial: Fields | (() => Fields)) {
  const [form, setForm] = useState(initial);
  const change = (changed: Partial<Fields>) => setForm(now => ({ ...now, ...changed }));
  return [form, change] as const;
}
