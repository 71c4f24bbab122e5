/*
 * Turns the errors of the microphone and the camera into one alert. Each error is classified into
 * a key, and device and key together choose the text. Whether a device was refused permission also
 * decides which support article is linked and whether the app's settings are offered. Without any
 * error nothing is drawn.
 */
import { HelpLinks } from '@/core/constants';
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
/**
 * The keys must match the names that `Platform.browser()` returns; a browser not listed gets the
 * article without an anchor.
 */
const permissionAnchors: Readonly<Record<string, string>> = {
  Chrome: '#google-chrome',
  Firefox: '#mozilla-firefox',
  'Microsoft Edge': '#microsoft-edge',
  Safari: '#apple-safari-macos',
};
const troubleAnchors: Readonly<Record<string, string>> = {
  windows: '#windows-computer-users',
  mac: '#apple-computer-users',
  android: '#android-os-users',
  ios: '#ios-users',
};

/**
 * A refusal in Firefox gives `/support/articles/browser-permission-errors#mozilla-firefox`. Other
 * troubles lead to the other article, with an anchor by operating system, or none where the system
 * is unknown.
 */
const articleFor = (isRefused: boolean) =>
  isRefused
    ? PERMISSIONS + (permissionAnchors[Platform.browser()] ?? '')
    : HelpLinks.NOBODY_HEARS_ME + (troubleAnchors[Platform.os() ?? ''] ?? '');

interface Trouble {
  readonly device: 'mic' | 'camera' | 'mic_and_cam';
  readonly key: UserMediaErrorKey;
}

/** What is wrong, in one paragraph for each device, or one for both. */
function troublesOf(microphone: unknown, camera: unknown): Trouble[] {
  const key = (error: unknown) => classifyUserMediaError(error);
  // Errors are compared by name, not by key: two `NotAllowedError` make one paragraph for both
  // devices, while different names make two, even if they are classified alike.
  if (microphone && camera && (microphone as Error).name === (camera as Error).name)
    return [{ device: 'mic_and_cam', key: key(microphone) }];
  const troubles: Trouble[] = [];
  if (microphone) troubles.push({ device: 'mic', key: key(microphone) });
  if (camera) troubles.push({ device: 'camera', key: key(camera) });
  return troubles;
}

type Props = {
  audioInputError?: unknown;
  videoInputError?: unknown;
  onRetry?: () => void;
};

/** Says why a device can't be used, and what to do about it. */
export function DeviceErrorAlert({ audioInputError, videoInputError, onRetry }: Props) {
  const support = useStore(Site, () => Site.getInfo('customer_support_url'));
  const troubles = troublesOf(audioInputError, videoInputError);
  if (troubles.length === 0) return null;
  // One refused device is enough, even if the other fails for a different reason.
  const isRefused = troubles.some(({ key }) => key === 'permission_denied');
  // Stays empty without a support address, and then each paragraph carries its own help text. One
  // slash at the end of the address is cut off, as the permissions path brings its own.
  const article = support && (
    <ExternalLink
      className="nowrap"
      href={support.replace(/\/$/, '') + articleFor(isRefused)}
      target="_blank"
      referrerPolicy="no-referrer"
    >
      <Text id="device_errors.mic_and_cam.support_link" />
    </ExternalLink>
  );
  // The link stands only in the last paragraph, so two troubles don't show it twice. The retry
  // button needs `onRetry`, the settings button a refusal inside the phone app.
  return (
    <Alert
      open
      type="error"
      message={
        <>
          {troubles.map(({ device, key }, at) => (
            <p key={device}>
              <Text id={`device_errors.${device}.${key}`} />
              {/* a brand without support pages says it here */}
              {article ? at === troubles.length - 1 && article : <Text id={`device_errors.help.${key}`} />}
            </p>
          ))}
          <p className="line device-errors__ways">
            {isRefused && Platform.isPhoneShell() && (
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
