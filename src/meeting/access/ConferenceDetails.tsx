/*
 * Builds the how-to-join panel, one view at a time, from the view held in `ConferenceDetailsView`.
 * The start view gathers link, codes, summary and account from the meeting, participant and
 * feature stores; its links dispatch actions that switch the store to the numbers or commands, and
 * the panel renders anew. Since the view lives outside the component, a caller can pick it before
 * opening, and the panel has to reset it on leaving. Meeting data may not be loaded yet, so each
 * part has to cope with missing values.
 */
import { type ReactNode, useEffect } from 'react';
import { HelpLinks, Paths } from '@/core/constants';
import { useStore } from '@/core/dispatcher';
import { Features } from '@/core/features';
import { RequestHelper } from '@/core/requests';
import { DialInNumberActions, DialInNumbersStore } from '@/dial-in-numbers';
import type { MessageId } from '@/locales';
import { ConferenceCall, ParticipantStore } from '@/meeting/state';
import { productName } from '@/session/organization';
import { AppVersion } from '@/ui/brand/AppVersion';
import { DataFetcher } from '@/ui/data/DataFetcher';
import { Icon } from '@/ui/icon/Icon';
import { ExternalLink } from '@/ui/link/ExternalLink';
import { ModalBody, ModalFooter, ModalHeader, ModalTitle } from '@/ui/modal';
import { Text, useMessage } from '@/ui/text';
import { AccountBox, type AccountWays } from './AccountBox';
import { AgendaText } from './AgendaText';
import { BackAndClose } from './BackAndClose';
import { ConferenceDetailsActions, ConferenceDetailsView } from './ConferenceDetailsView';
import { ConnectInfoList } from './ConnectInfoList';
import { CopyDetailsButton, MeetingLinkBox } from './copy';
import { DetailsLink, SummaryRow } from './DetailParts';
import { DialInNumberPicker } from './DialInNumberPicker';
import { PhoneControlsList } from './PhoneControlsList';

/**
 * Serves both the panel and its start view, which receives the same props whole and picks out what
 * it needs.
 */
type Props = AccountWays & {
  /** Only what helps where the meeting can't be shown: numbers, commands, support. */
  unsupportedBrowser?: boolean;
  /**
   * Left out, the account box shows, provided that `FEATURE_FLAG_SHOW_LOGIN` is on.
   */
  hideAccount?: boolean;
  /** A title for people who are here already and want to speak by phone: what to dial comes first. */
  phoneHint?: MessageId | undefined;
  /** The caller's tabs stand above. */
  showDialOut?: boolean;
  /**
   * Called only while `showDialOut` is true, and then above every view, not just the first.
   */
  addTabs?: () => ReactNode;
  closeText?: MessageId;
  /**
   * Used on the start view only; on the others, back leads to the start view.
   */
  onGoBack?: () => void;
  onClose?: () => void;
};

/** What the panel tells of the meeting that the page is open for. */
function useMeeting() {
  // Gives undefined until the meeting is loaded, which is why callers reach into it with `?.`.
  return useStore(ConferenceCall, () => {
    if (!ConferenceCall.isLoaded()) return undefined;
    return ConferenceCall.get();
  });
}

function Encryption({ isEndToEnd }: { isEndToEnd: boolean }) {
  return (
    <>
      <span className="line">
        <Text id={isEndToEnd ? 'schedule.summary.encryption.e2ee' : 'schedule.summary.encryption.basic'} />
        <Icon name="lock" size="small" />
        <ExternalLink href={HelpLinks.END_TO_END_ENCRYPTION} target="_blank">
          <Text id="buttons.learn_more" />
        </ExternalLink>
      </span>
      {isEndToEnd && (
        <div className="small quiet">
          <Text id="schedule.summary.encryption.e2ee.description" />
        </div>
      )}
    </>
  );
}

/** Copies the invitation to this meeting, worded when the button is pressed. */
function CopyInvitation() {
  // The hook has to run while rendering; the function that it gives is kept for the press.
  const say = useMessage();
  // Takes the place of the default text in `CopyDetailsButton`, which would invite to the
  // signed-in host's own room instead of this meeting.
  const summary = () => ConferenceCall.getClipboardTextSummary(say, null, productName());
  return <CopyDetailsButton clipboardText={summary} />;
}

/**
 * The props cut this down in two ways. A `phoneHint` puts its sentence first and drops the meeting
 * link, but keeps numbers and codes. `unsupportedBrowser` drops the link, the codes and the copy
 * button, and leaves the summary, the support link, the links to numbers and commands, and the
 * account box, each under its own conditions.
 */
function Instructions({ unsupportedBrowser, hideAccount, phoneHint, onSignIn, onSignOut }: Props) {
  const meeting = useMeeting();
  // Address, id and passcode state are asked for only once the meeting is loaded. Until then the
  // link box gets an empty address and the meeting counts as not secured.
  const [isEndToEnd, url, primaryId, isSecured] = useStore(ConferenceCall, () => [
    ConferenceCall.isE2eeEnabled(),
    ConferenceCall.isLoaded() ? ConferenceCall.getURL() : undefined,
    ConferenceCall.isLoaded() ? ConferenceCall.getPrimaryId() : undefined,
    ConferenceCall.isLoaded() && ConferenceCall.isSecured(),
  ]);
  // May be missing. The account box then gets an empty name together with `hasDefaultName` true,
  // so it shows the guest wording rather than a blank.
  const current = useStore(ParticipantStore, () => ParticipantStore.getCurrent());
  // The dial-in flag governs the list of codes and also the links to numbers and commands; those
  // links further require that the meeting is not end-to-end encrypted.
  const [hasDialIn, hasSignIn] = useStore(Features, () => [
    Features.enabled('FEATURE_FLAG_DIAL_IN_INSTRUCTIONS'),
    Features.enabled('FEATURE_FLAG_SHOW_LOGIN'),
  ]);
  // The codes come from the viewer's own participant record. A `pin` in it also turns
  // `ConnectInfoList` to its wording for inviting others, as `isForOthers` isn't passed here.
  const own = meeting?.participant;
  // A key changes two parts at once: the link box leads to the episode page, and the list of codes
  // shows the show's key in place of the access code.
  const showKey = meeting?.show?.original_key;
  return (
    <>
      {phoneHint && (
        <p className="lead">
          <Text id={phoneHint} />
        </p>
      )}
      {!unsupportedBrowser && !phoneHint && (
        <MeetingLinkBox url={url ?? ''} primaryId={primaryId} showOriginalKey={showKey} />
      )}
      {!unsupportedBrowser && (
        <ConnectInfoList
          accessCode={own?.conference_code}
          moderatorPin={own?.pin}
          isSecured={isSecured}
          securityCode={own?.security_code}
          dialInInstructions={hasDialIn}
          showOriginalKey={showKey}
        />
      )}
      <dl>
        <SummaryRow nameId="schedule.summary.subject">{meeting?.subject}</SummaryRow>
        {meeting?.agenda && (
          <SummaryRow nameId="schedule.summary.agenda">
            <AgendaText agenda={meeting.agenda} />
          </SummaryRow>
        )}
        <SummaryRow nameId="schedule.summary.encryption">
          <Encryption isEndToEnd={isEndToEnd} />
        </SummaryRow>
      </dl>
      <div className="conference-details__more">
        {!unsupportedBrowser && <CopyInvitation />}
        {hasDialIn && !isEndToEnd && (
          <>
            <DetailsLink
              messageId="conference_details.body.dial_in_numbers"
              onClick={ConferenceDetailsActions.viewDialInNumbers}
            />
            <DetailsLink
              messageId="conference_details.body.conference_controls"
              onClick={ConferenceDetailsActions.viewConferenceControls}
            />
          </>
        )}
        <DetailsLink
          id="supportLink"
          messageId="conference_details.body.support"
          onClick={() => void RequestHelper.openWindow(Paths.SUPPORT, '_blank', 'noopener')}
        />
      </div>
      {hasSignIn && !hideAccount && (
        <AccountBox
          name={current?.name ?? ''}
          pictureUrl={current?.picture_url}
          email={current?.person?.email}
          hasDefaultName={current?.hasDefaultName ?? true}
          onSignIn={onSignIn}
          onSignOut={onSignOut}
        />
      )}
    </>
  );
}

/**
 * The picker reads its options from `DialInNumbersStore`, so the fetch and the `INDEX` event named
 * here must belong to that same store.
 */
const Numbers = () => (
  <DataFetcher
    fetchAction={() => DialInNumberActions.getAccountNumbers()}
    waitForEvents={[{ store: DialInNumbersStore, event: 'INDEX' }]}
  >
    <div className="number-picker">
      <DialInNumberPicker />
    </div>
  </DataFetcher>
);

const Agenda = () => {
  // Without an agenda the body stays empty under its title. Nothing in this panel leads to this
  // view; it is reached through `viewAgenda`.
  const agenda = useMeeting()?.agenda;
  return agenda && <AgendaText agenda={agenda} />;
};

/**
 * Needs an entry for each view of the store, since the title is looked up by it. `as const` keeps
 * the ids literal instead of widening them to `string`.
 */
const TITLES = {
  INSTRUCTIONS: 'phone_join_modal.header.title',
  NUMBERS: 'conference_details.dial_in_numbers.header.title',
  CONTROLS: 'conference_controls_modal.header.title',
  AGENDA: 'conference_details.body.agenda',
} as const;

/** How to join the meeting that the page is open for, as the content of a `Modal`, which brings the close button. */
export function ConferenceDetails(props: Props) {
  const { unsupportedBrowser, showDialOut, addTabs, closeText = 'buttons.close', onGoBack, onClose } = props;
  const view = useStore(ConferenceDetailsView, ConferenceDetailsView.get);
  // The effect does nothing on mounting: it returns the action as its cleanup, which React runs on
  // unmounting. So a view chosen before opening survives, and the next opening starts from the
  // instructions. Calling the action here instead would overwrite the caller's choice.
  useEffect(() => ConferenceDetailsActions.viewInstructions, []);
  // In an unsupported browser the start view goes without header and footer. The other views keep
  // both, or there would be no button back from them.
  const isStart = view === 'INSTRUCTIONS';
  // Opened at `AGENDA`, for example, the first press leads to `INSTRUCTIONS` and only the second
  // calls `onGoBack`. Without `onGoBack` the start view has no back button.
  const back = isStart ? onGoBack : ConferenceDetailsActions.viewInstructions;
  return (
    <>
      {!(unsupportedBrowser && isStart) && (
        <ModalHeader>
          <ModalTitle>
            <Text id={TITLES[view]} />
          </ModalTitle>
        </ModalHeader>
      )}
      <ModalBody className="conference-details">
        {showDialOut && addTabs?.()}
        {isStart && <Instructions {...props} />}
        {view === 'NUMBERS' && <Numbers />}
        {view === 'CONTROLS' && <PhoneControlsList />}
        {view === 'AGENDA' && <Agenda />}
      </ModalBody>
      {!(unsupportedBrowser && isStart) && (
        <ModalFooter>
          <p className="small quiet conference-details__version">
            <AppVersion />
          </p>
          <BackAndClose onGoBack={back} onClose={onClose} closeText={closeText} />
        </ModalFooter>
      )}
    </>
  );
}
