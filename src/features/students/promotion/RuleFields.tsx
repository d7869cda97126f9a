/*
 * Draws one number field for each entry of CRITERIA and a switch for published results, under a
 * warning about how far the change reaches. It keeps no state: each edit hands onChange a copy of
 * the whole rule with one entry replaced, so the parent has to pass that copy back down.
 */
import { Banner } from '@/ui/Banner';
import { Field } from '@/ui/Field';
import { SwitchField } from '@/ui/SwitchRow';
import { CRITERIA, isReadable, type TypedRule } from './rule';

/**
 * The numbers in the rule are texts as typed, so a half-written figure can be held.
 */
type RuleFieldsProps = { rule: TypedRule; onChange: (rule: TypedRule) => void };

/** What the school asks of those who go up. */
export const RuleFields = ({ rule, onChange }: RuleFieldsProps) => (
  <>
    <Banner
      tone="caution"
      title="This changes how every year group is promoted"
      detail="Not only the one you are looking at."
    />
    {CRITERIA.map(({ name, label, hint }) => (
      <Field
        key={name}
        label={label}
        hint={hint}
        problem={isReadable(rule[name]) ? undefined : 'Write a number, such as 62.5.'}
        keyboardType="decimal-pad"
        value={rule[name]}
        onChangeText={text => onChange({ ...rule, [name]: text })}
      />
    ))}
    <SwitchField
      title="Results must be published first"
      value={rule.requirePublishedResults}
      onChange={requirePublishedResults => onChange({ ...rule, requirePublishedResults })}
    />
  </>
);
