/*
 * Edits the address of an outside stream. Without an enabled streaming target of the required kind
 * in the account, the panel only explains what is needed and links to the settings. Otherwise the
 * address stays a local draft until it is saved, and reaches the scheduling form only if it is
 * valid.
 */
import { useState } from 'react';
import { Paths } from '@/core/constants';
import { useStore } from '@/core/dispatcher';
import { Account } from '@/session/account';
import { Site } from '@/session/site';
import { TextField } from '@/ui/form/TextField';
import { Link } from '@/ui/link/Link';
import { Text } from '@/ui/text';
import { SchedulingDetailsActions, useSchedulingForm } from '../../details';
import { SettingPanel } from '../../wizard/SettingPanel';

const MAX_ADDRESS = 255;

/** The address of an outside stream that the meeting is sent to by itself. */
export function BroadcastSetting({ close }: { close: () => void }) {
  const form = useSchedulingForm();
  // A draft of its own: typing doesn't touch the form, so closing without saving leaves the stored
  // address as it was.
  const [url, setUrl] = useState(form.get('broadcastStreamUrl'));
  // Streaming settings that are absent count as an empty list, which means no.
  const canStream = useStore(Account, () =>
    (Account.getStreamingSettings() ?? []).some(({ target, enabled }) => target === 'ORVIK' && enabled),
  );
  const domain = useStore(Site, Site.getDomain);
  if (!canStream)
    return (
      <SettingPanel title="broadcast_stream.name" close={close}>
        <p>
          <Text
            id="broadcast_stream.prerequisite"
            values={{
              domain,
              recording_settings: (
                <Link to={Paths.SETTINGS_RECORDING}>
                  <Text id="settings.sidebar.account_settings" />
                </Link>
              ),
            }}
          />
        </p>
      </SettingPanel>
    );
  // Returns the id of a message when the address is refused, and undefined when it was stored. The
  // trimmed text is what gets both checked and stored, so spaces pasted around an address do no
  // harm.
  const save = () => {
    const address = url.trim();
    if (!form.isBroadcastStreamUrlValid(address)) return 'validations.users.website_url_invalid';
    SchedulingDetailsActions.setBroadcastStreamUrl(address);
    return undefined;
  };
  return (
    <SettingPanel title="broadcast_stream.name" close={close} onSave={save} at="broadcast_stream">
      <TextField
        id="broadcast_stream"
        // no type "url": the browser would refuse addresses in words of its own
        inputMode="url"
        className="fs-exclude"
        label="URL"
        autoComplete="off"
        maxLength={MAX_ADDRESS}
        value={url}
        onChange={({ target }) => setUrl(target.value)}
      />
    </SettingPanel>
  );
}
