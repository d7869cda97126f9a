import { humanise } from '@/ui/words';

/** "GUILLOCHE" as "Guilloche"; one word reads otherwise here than in the language of style sheets. */
export const nameOf = (choice: string) => (choice === 'CENTERED' ? 'Centred' : humanise(choice));

export const optionsOf = <Choice extends string>(choices: readonly Choice[]) =>
  choices.map(value => ({ value, label: nameOf(value) }));
