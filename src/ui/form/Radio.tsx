import { Choice, type ChoiceProps } from './Choice';

/** One of a few that exclude each other; those of one `name` belong together, inside a `fieldset` with a `legend`. */
export function Radio(props: Omit<ChoiceProps, 'kind' | 'indeterminate'>) {
  return <Choice kind="radio" {...props} />;
}
