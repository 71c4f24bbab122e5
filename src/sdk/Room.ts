import { Logger } from '@/core/errors';
import { SdkConference } from './Conference';
import { SdkDevices } from './Devices';
import { registerRoot, unregisterRoot } from './rootName';
import { SdkBridge, type SdkMessage } from './SdkBridge';

const KEY = 'room';

/** A meeting room for the page around it, or for a program that drives this page. */
class SdkRoom {
  conference: SdkConference | null;
  readonly Devices = new SdkDevices();
  readonly #name: string;

  constructor(name = '') {
    this.#name = registerRoot(name, this);
    this.conference = new SdkConference();
    this.conference.on('CONFERENCE_CALL_EXIT', this.disconnect);
  }

  listen(): void {
    SdkBridge.listen(KEY, (type, message) => this.#receive(type, message));
    this.Devices.report();
  }

  disconnect = (): void => {
    // The meeting has ended, and then its page closes: another room may be open by now.
    if (!this.conference) return;
    SdkBridge.unlisten(KEY);
    this.Devices.stop();
    unregisterRoot(this.#name);
    this.conference.unload();
    this.conference = null;
    if (current?.root === this) current = undefined;
  };

  #receive(type: string, message: SdkMessage): void {
    if (type === 'device') this.#chooseDevice(message);
    else if (type === 'widget') {
      this.Devices.report();
      this.conference?.start();
    } else if (type === 'conference') this.conference?.onMessage(message);
    else if (type === 'participant') this.conference?.getParticipant(message.id)?.onMessage(message);
  }

  #chooseDevice({ action, deviceId }: SdkMessage): void {
    const id = String(deviceId ?? '');
    if (action === 'setVideoInput') this.Devices.videoInputDeviceId = id;
    else if (action === 'setAudioInput') this.Devices.audioInputDeviceId = id;
    else if (action === 'setAudioOutput') this.Devices.audioOutputDeviceId = id;
    else Logger.warn('sdk/Device', 'unknown action', action);
  }
}

let current: { readonly root: SdkRoom; readonly name: string } | undefined;

/** Opens the room to others: under a name of this page's window, or with `listen` to the page around it. */
export function enable(name: string | null = 'Velmora', listen = false): SdkRoom {
  const wanted = name ?? '';
  if (current && current.name !== wanted) current.root.disconnect();
  if (current) return current.root;
  const root = new SdkRoom(wanted);
  current = { root, name: wanted };
  if (listen) root.listen();
  root.conference?.start();
  return root;
}
