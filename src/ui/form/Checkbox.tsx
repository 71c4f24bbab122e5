import { Choice, type ChoiceProps } from './Choice';

/** One of several things, or a yes in a form that is sent later: `<Checkbox checked={…} onChange={…}>Stay signed in</Checkbox>`. */
export function Checkbox(props: Omit<ChoiceProps, 'kind'>) {
  return <Choice kind="tick" {...props} />;
}
