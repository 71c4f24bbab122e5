/*
 * Draws the name form while the room's children already mount, hidden, behind it. The early answer
 * about the meeting decides whether to ask at all; without one the children are drawn alone. While
 * the form is up guestName is marked as asked, and a usable name goes there before the form is
 * taken away.
 */
import { type ReactNode, Suspense, use, useLayoutEffect, useState } from 'react';
import { useLocation } from 'react-router';
import { plainLine } from '@/core/validation';
import { buttonClasses } from '@/ui/button/Button';
import type { FormNotice } from '@/ui/form/GuidedForm';
import { LoadingScreen } from '@/ui/loading/LoadingScreen';
import { Text } from '@/ui/text';
import { isDefaultName } from '../state/participants/isDefaultName';
import { GUEST_NAME, GuestNameForm } from './GuestNameForm';
import { guestName } from './guestName';
import { meetingOfGuest } from './meetingOfGuest';

/**
 * Already settled to undefined, so a door mounted after an earlier one has gone shows its children
 * without asking.
 */
const NONE = Promise.resolve(undefined);
let found: ReturnType<typeof meetingOfGuest> | undefined;

/** Asks a guest for their name at once. The room comes behind it meanwhile, and is there when they press the button. */
export function GuestDoor({ children }: { children: ReactNode }) {
  // Kept outside the component because use() needs the same promise at each render: what a
  // component holds while it suspends before mounting is thrown away, and a new promise would
  // suspend it again.
  found ??= meetingOfGuest();
  const meeting = use(found);
  const { pathname } = useLocation();
  // The path at mount. Going to another path ends the question even without an answer.
  const [place] = useState(pathname);
  const [hasAnswered, setAnswered] = useState(false);
  const isAsking = meeting !== undefined && !hasAnswered && pathname === place;
  const [notice, setNotice] = useState<FormNotice>();
  useLayoutEffect(() => {
    if (!isAsking) return undefined;
    guestName.ask();
    // Runs after an answer too, once isAsking turns false. That loses nothing: end passes the
    // given name on, so after give('Ann') given() is still 'Ann'.
    return guestName.end;
  }, [isAsking]);
  // Whoever comes back to this page later may have signed in meanwhile.
  useLayoutEffect(
    () => () => {
      found = NONE;
    },
    [],
  );
  if (!meeting) return children;

  const { organizer, organizer_picture_url: picture } = meeting;
  const take = (name: string) => {
    const seen = plainLine(name);
    // An empty line and a default name are both refused, each with its own notice at the field,
    // and the form stays.
    if (seen && !isDefaultName(seen)) {
      guestName.give(name);
      setAnswered(true);
    } else
      setNotice({
        content: seen ? 'login_modal.body.reserved_name' : 'login_modal.body.no_name',
        at: GUEST_NAME,
      });
  };
  return (
    <>
      {isAsking && (
        <GuestNameForm
          host={organizer ? { name: organizer, picture } : undefined}
          notice={notice}
          onNotice={setNotice}
          onSubmit={take}
        >
          <button type="submit" className={buttonClasses({ look: 'primary', size: 'large', block: true })}>
            <Text id="login_modal.body.join_conference" />
          </button>
        </GuestNameForm>
      )}
      <div style={{ display: isAsking ? 'none' : 'contents' }}>
        <Suspense fallback={<LoadingScreen />}>{children}</Suspense>
      </div>
    </>
  );
}
