/*
 * Greets a new administrator with the details worth keeping: the company's name, the address of
 * the service and the email of the account. It reads them from three session stores and sends
 * nothing; the button merely calls onNext.
 */
import { useStore } from '@/core/dispatcher';
import { RequestHelper } from '@/core/requests';
import { Account } from '@/session/account';
import { Organization } from '@/session/organization';
import { Site } from '@/session/site';
import { Button } from '@/ui/button/Button';
import { ModalBody, ModalFooter, ModalHeader, ModalTitle } from '@/ui/modal';
import { Text } from '@/ui/text';

/** Where the company is found from now on, and as whom. */
export function SetupWelcomeStep({ onNext }: { onNext: () => void }) {
  // The title is filled in with an empty name until the site has one.
  const site = useStore(Site, () => Site.get('display_name')) ?? '';
  // Gives false until the company is loaded, which React renders as nothing.
  const name = useStore(Organization, () => Organization.loaded() && Organization.get('name'));
  const email = useStore(Account, () => Account.get('person')?.email);
  const url = RequestHelper.getFullUrl('/');
  return (
    <>
      <ModalHeader>
        <ModalTitle>
          <Text id="set_up.welcome.title" values={{ site }} />
        </ModalTitle>
      </ModalHeader>
      <ModalBody className="stack">
        <p>
          <Text id="set_up.welcome.description" />
        </p>
        <h3 className="strong">
          <Text id="set_up.welcome.details.title" />
        </h3>
        <dl className="introduction__details">
          <dt>
            <Text id="set_up.welcome.details.name" />
          </dt>
          <dd>{name}</dd>
          <dt>
            <Text id="set_up.welcome.details.url" />
          </dt>
          <dd>
            <a href={url}>{url.replace(/^https?:\/\/|\/$/g, '')}</a>
            <br />
            <span className="small quiet">
              <Text id="set_up.welcome.details.bookmark" />
            </span>
          </dd>
          <dt>
            <Text id="set_up.welcome.details.email" />
          </dt>
          <dd>{email}</dd>
        </dl>
      </ModalBody>
      <ModalFooter>
        <Button onClick={onNext}>
          <Text id="buttons.continue" />
        </Button>
      </ModalFooter>
    </>
  );
}
