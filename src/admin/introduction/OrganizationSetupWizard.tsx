import { useState } from 'react';
import { useStore } from '@/core/dispatcher';
import { Organization } from '@/session/organization';
import { Site } from '@/session/site';
import { Modal } from '@/ui/modal';
import { SetupDesignStep } from './SetupDesignStep';
import { SetupDialInNumberStep } from './SetupDialInNumberStep';
import { SetupInviteUsersStep } from './SetupInviteUsersStep';
import { SetupWelcomeStep } from './SetupWelcomeStep';
import './introduction.css';

const STEPS = ['WELCOME', 'INVITE_USERS', 'DESIGN', 'DIAL_IN_NUMBER'] as const;

/**
 * Leads a new administrator through the first things to do for their company. Each can be skipped, and closing it
 * anywhere ends it for good.
 */
export function OrganizationSetupWizard({ onClose }: { onClose: () => void }) {
  const [place, setPlace] = useState(0);
  const greetingUrl = useStore(Site, () => Site.getInfo('custom_greeting_marketing_url'));
  const company = useStore(Organization, () => (Organization.loaded() ? Organization.get('id') : undefined));
  const step = STEPS[place];
  // Where the brand has nothing to say about greetings, the colours are the end.
  const isLast = step === 'DIAL_IN_NUMBER' || (step === 'DESIGN' && !greetingUrl);
  const goOn = () => (isLast ? onClose() : setPlace(place + 1));
  return (
    <Modal size="medium" onClose={onClose}>
      {step === 'WELCOME' && <SetupWelcomeStep onNext={goOn} />}
      {step === 'INVITE_USERS' && <SetupInviteUsersStep company={company!} onNext={goOn} />}
      {step === 'DESIGN' && <SetupDesignStep company={company!} onNext={goOn} isLast={isLast} />}
      {step === 'DIAL_IN_NUMBER' && greetingUrl && (
        <SetupDialInNumberStep url={greetingUrl} onClose={onClose} />
      )}
    </Modal>
  );
}
