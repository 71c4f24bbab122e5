/*
 * Closes the page with one verdict on all tests, once TestsStore makes COMPLETE the current step.
 * The outcome picks the texts, the picture and the order of the buttons: after a success people
 * are led to leave, after a failure to ask support.
 */
import { useEffect, useRef } from 'react';
import { Paths } from '@/core/constants';
import { useStore } from '@/core/dispatcher';
import { Features } from '@/core/features';
import { AssetPath, Platform, page } from '@/core/platform';
import { RequestHelper } from '@/core/requests';
import { Account } from '@/session/account';
import { Button } from '@/ui/button/Button';
import { classes } from '@/ui/classes';
import { Icon } from '@/ui/icon/Icon';
import { Text } from '@/ui/text';
import { TestsStore } from '../state/TestsStore';
import { VideoTestStore } from '../video';

/**
 * Guests have no dashboard to go back to, so they are sent to the start page.
 */
function leave(): void {
  if (Account.isGuest()) RequestHelper.goToUrl(Paths.START);
  else RequestHelper.navigate(Paths.DASHBOARD);
}
function askSupport(): void {
  // Only the desktop shell gets a window of a given size; elsewhere no features are passed.
  const features = Platform.isDesktopShell() ? 'width=1024,height=768' : undefined;
  RequestHelper.openWindow(Paths.SUPPORT, undefined, features);
}

/** What all tests together say. */
export function CompleteTestSection() {
  // Verdict is mounted only while it is shown, so its effect on mounting runs each time the
  // verdict appears.
  const isShown = useStore(TestsStore, () => TestsStore.isCurrent('COMPLETE'));
  return isShown && <Verdict />;
}

function Verdict() {
  const isSuccessful = useStore(TestsStore, TestsStore.isSuccessful);
  const isLocal = useStore(VideoTestStore, VideoTestStore.isLocal);
  const hasMascot = useStore(Features, () => Features.enabled('FEATURE_FLAG_SHOW_TUFFLET'));
  // Part of the message ids: a failure reads "complete.failed.heading" and
  // "complete.failed.description", so both words need their texts in the locales.
  const outcome = isSuccessful ? 'success' : 'failed';
  const heading = useRef<HTMLHeadingElement>(null);
  // Moves the focus to the verdict, so that screen readers read it out and the keyboard goes on
  // from there. The heading can take the focus only because of its tabIndex of -1, which keeps it
  // out of the tab order.
  useEffect(() => heading.current?.focus(), []);

  // Reloads the whole page rather than resetting each store, so the outcomes held in memory are
  // gone and people begin at the welcome.
  const retry = (
    <Button size="large" look="tertiary" onClick={() => page.location.reload()}>
      <Text id="retry_test" />
    </Button>
  );
  // Without a look it is the main button, as after a success; after a failure it is tertiary and
  // comes last.
  const done = (look?: 'tertiary') => (
    <Button size="large" look={look} onClick={leave}>
      <Text id="done" />
    </Button>
  );
  return (
    <section className={classes('test', 'test--open', 'verdict', !isSuccessful && 'verdict--failed')}>
      {hasMascot && (
        <img
          src={AssetPath.getPath(`/images/zeq/tufflet/tufflet-${isSuccessful ? 'happy' : 'surprised'}.png`)}
          width={200}
          alt=""
        />
      )}
      <h2 className="poster" ref={heading} tabIndex={-1}>
        {!hasMascot && <Icon name={isSuccessful ? 'check-circle' : 'close-outline'} size="large" />}
        <Text id={`complete.${outcome}.heading`} />
      </h2>
      <div className="test__content">
        <p className="lead">
          <Text id={`complete.${outcome}.description`} />
        </p>
        {isSuccessful && isLocal && (
          <p>
            <Text id="complete.success.only_this_computer" />
          </p>
        )}
      </div>
      <div className="test__actions">
        {isSuccessful ? (
          <>
            {done()}
            {retry}
          </>
        ) : (
          <>
            <Button size="large" onClick={askSupport}>
              <Text id="contact_support" />
            </Button>
            {retry}
            {done('tertiary')}
          </>
        )}
      </div>
    </section>
  );
}
