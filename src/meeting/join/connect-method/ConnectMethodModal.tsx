/*
 * Offers joining with camera, joining with audio only, dialing in and just watching, and hands the
 * choice to the caller through `onClick`. The two internet ways stay disabled until there is a
 * connection, while phone and viewing show up only with their feature flags. Choosing the phone
 * doesn't answer the caller yet: it swaps this dialog for the dial-in one, from which the viewer
 * can go back or close. The flags also decide the wording, since the internet ways are described
 * differently when nothing else is on offer.
 */
import { useState } from 'react';
import { useStore } from '@/core/dispatcher';
import { Features } from '@/core/features';
import { Platform } from '@/core/platform';
import type { MessageId } from '@/locales';
import { Modal, ModalBody, ModalHeader, ModalTitle } from '@/ui/modal';
import { Text } from '@/ui/text';
import { type OnJoinChoice, VIEW_ONLY } from '../JoinChoice';
import { NetworkWarning } from '../NetworkWarning';
import { DialInModal } from '../phone/DialInModal';
import { useConnection } from '../useConnection';
import { ConnectMethodOption } from './ConnectMethodOption';

/**
 * The keys match props of `ConnectMethodOption`, which gets a pair by spreading it, so a key
 * renamed here has to be renamed there too.
 */
interface Words {
  readonly heading: MessageId;
  readonly description: MessageId;
}
const words = (heading: MessageId, description: MessageId): Words => ({ heading, description });

/** What the two ways over the internet are called: on a phone their difference counts, alone they need no name. */
function internetWords(isOnlyWay: boolean): { camera: Words; audio: Words } {
  // Checked before the device, so a phone or tablet also gets these words when the internet is the
  // only way.
  if (isOnlyWay) {
    const only = words(
      'connect_method.internet.heading.internet_only',
      'connect_method.internet.description.internet_only',
    );
    return { camera: only, audio: only };
  }
  if (Platform.isMobileOrTablet())
    return {
      camera: words(
        'connect_method.internet.heading.mobile.camera',
        'connect_method.internet.description.mobile.camera',
      ),
      audio: words('connect_method.internet.heading.mobile', 'connect_method.internet.description.mobile'),
    };
  // Elsewhere both buttons read the same, and only the icon with its `sign` tells camera from
  // audio.
  const internet = words('connect_method.internet.heading', 'connect_method.internet.description');
  return { camera: internet, audio: internet };
}

/** Asks how to take part, and nothing more. */
export function ConnectMethodModal({ onClick }: { onClick: OnJoinChoice }) {
  const { isConnected, isLate } = useConnection();
  const [showsPhone, setShowsPhone] = useState(false);
  // Asked once, on the first render, so the answer stays the same while the connection changes and
  // the dialog renders again.
  const [autoFocus] = useState(() => Platform.isAutoFocusAllowed());
  const [hasDialIn, hasViewOnly] = useStore(Features, () => [
    Features.enabled('FEATURE_FLAG_DIAL_IN_INSTRUCTIONS'),
    Features.enabled('FEATURE_FLAG_VIEW_ONLY'),
  ]);
  const watch = () => onClick(VIEW_ONLY);

  // Stands below the hooks because React needs the same hooks on every render. Going back shows
  // the choice again, while closing the dial-in dialog joins as a viewer.
  if (showsPhone) return <DialInModal onGoBack={() => setShowsPhone(false)} onClose={watch} />;

  // One flag is enough to make this false: with dial-in on and view-only off, the general heading
  // and words are used.
  const isOnlyWay = !hasDialIn && !hasViewOnly;
  const { camera, audio } = internetWords(isOnlyWay);
  // Closing means watching, so without the view-only option the dialog gets no `onClose`.
  return (
    <Modal id="connect-modal" size="small" className="join-dialog" onClose={hasViewOnly ? watch : undefined}>
      <ModalHeader>
        <ModalTitle>
          <Text id={isOnlyWay ? 'connect_method.heading.internet_only' : 'connect_method.heading'} />
        </ModalTitle>
      </ModalHeader>
      <ModalBody>
        <NetworkWarning isLate={isLate} />
        <div className="connect-methods">
          <ConnectMethodOption
            id="connect-video-button"
            icon="video-camera"
            sign="button_bar.video"
            {...camera}
            blockButton
            disabled={!isConnected}
            autoFocus={autoFocus}
            onClick={() => onClick({ connectAudio: true, joinWithCamera: true })}
          />
          <ConnectMethodOption
            id="connect-by-internet-button"
            icon="microphone"
            sign="button_bar.audio"
            {...audio}
            blockButton
            disabled={!isConnected}
            onClick={() => onClick({ connectAudio: true, joinWithCamera: false })}
          />
          {hasDialIn && (
            <ConnectMethodOption
              id="connect-by-phone-button"
              icon="phone"
              heading="connect_method.phone.heading"
              description="connect_method.phone.description"
              onClick={() => setShowsPhone(true)}
            />
          )}
          {hasViewOnly && (
            <ConnectMethodOption
              id="connect-as-viewer-button"
              icon="eye"
              heading="connect_method.view.heading"
              description="connect_method.view.description"
              onClick={watch}
            />
          )}
        </div>
      </ModalBody>
    </Modal>
  );
}
