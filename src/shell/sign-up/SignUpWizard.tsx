/*
 * Picks the step by the rest of the address: anything but password or url gets the account step,
 * which is also where those two send people whose earlier entries SignUpStore lacks.
 */
import { Route, Routes } from 'react-router';
import { EntryPage } from '../entry/EntryPage';
import { SignUpAccountStep } from './SignUpAccountStep';
import { SignUpFooter } from './SignUpFooter';
import { SignUpPasswordStep } from './SignUpPasswordStep';
import { SignUpUrlStep } from './SignUpUrlStep';

/** Opens a company together with its first administrator. */
export function SignUpWizard() {
  return (
    <EntryPage title="sign_up_form.submit_button" brand="site" foot={<SignUpFooter />}>
      <Routes>
        <Route path="password/*" element={<SignUpPasswordStep />} />
        <Route path="url/*" element={<SignUpUrlStep />} />
        <Route path="*" element={<SignUpAccountStep />} />
      </Routes>
    </EntryPage>
  );
}
