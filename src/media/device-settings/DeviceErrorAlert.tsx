import { useStore } from '@/core/dispatcher';
import { NativeShellHelpers, Platform } from '@/core/platform';
import { Site } from '@/session/site';
import { Alert } from '@/ui/alert/Alert';
import { Button } from '@/ui/button/Button';
import { ExternalLink } from '@/ui/link/ExternalLink';
import { Text } from '@/ui/text';
import { classifyUserMediaError, type UserMediaErrorKey } from '../devices/userMediaErrors';
import './device-select.css';

const PERMISSIONS = '/support/articles/browser-permission-errors';
const permissionAnchors: Readonly<Record<string, string>> = {
  Chrome: '#google-chrome',
  Firefox: '#mozilla-firefox',
  'Microsoft Edge': '#microsoft-edge',
  Safari: '#apple-safari-macos',
};
const TROUBLE = '/support/articles/participants-cannot-see-or-hear-me';
const troubleAnchors: Readonly<Record<string, string>> = {
  windows: '#windows-computer-users',
  mac: '#apple-computer-users',
  android: '#android-os-users',
  ios: '#ios-users',
};

const articleFor = (isRefused: boolean) =>
  isRefused
    ? PERMISSIONS + (permissionAnchors[Platform.browser()] ?? '')
    : TROUBLE + (troubleAnchors[Platform.os() ?? ''] ?? '');

/** Where to read on; a brand without support pages says it in a line. */
function Help({ errors }: { errors: readonly UserMediaErrorKey[] }) {
  const support = useStore(Site, () => Site.getInfo('customer_support_url'));
  const isRefused = errors.includes('permission_denied');
  if (!support) return <Text id={`device_errors.help.${isRefused ? 'permission_denied' : errors[0]!}`} />;
  return (
    <ExternalLink
      className="nowrap"
      href={support.replace(/\/$/, '') + articleFor(isRefused)}
      target="_blank"
      referrerPolicy="no-referrer"
    >
      <Text id="device_errors.mic_and_cam.support_link" />
    </ExternalLink>
  );
}

type Props = {
  audioInputError?: unknown;
  videoInputError?: unknown;
  onRetry?: () => void;
};

/** Says why a device can't be used, and what to do about it. */
export function DeviceErrorAlert({ audioInputError, videoInputError, onRetry }: Props) {
  const microphone = audioInputError ? classifyUserMediaError(audioInputError) : undefined;
  const camera = videoInputError ? classifyUserMediaError(videoInputError) : undefined;
  const errors = [microphone, camera].filter((key) => key !== undefined);
  if (errors.length === 0) return null;
  const isSame = (audioInputError as Error | null)?.name === (videoInputError as Error | null)?.name;
  const help = <Help errors={errors} />;
  return (
    <Alert
      open
      type="error"
      message={
        <>
          {isSame && microphone ? (
            <p>
              <Text id={`device_errors.mic_and_cam.${microphone}`} /> {help}
            </p>
          ) : (
            <>
              {microphone && (
                <p>
                  <Text id={`device_errors.mic.${microphone}`} /> {!camera && help}
                </p>
              )}
              {camera && (
                <p>
                  <Text id={`device_errors.camera.${camera}`} /> {help}
                </p>
              )}
            </>
          )}
          <p className="line device-errors__ways">
            {errors.includes('permission_denied') && Platform.isPhoneShell() && (
              <Button look="tertiary" size="small" onClick={() => NativeShellHelpers.switchToAppSettings()}>
                <Text id="device_errors.mic_and_cam.mobile_app_permission" />
              </Button>
            )}
            {onRetry && (
              <Button look="tertiary" size="small" onClick={onRetry}>
                <Text id="device_errors.mic_and_cam.retry" />
              </Button>
            )}
          </p>
        </>
      }
    />
  );
}
