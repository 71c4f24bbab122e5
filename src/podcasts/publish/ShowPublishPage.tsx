import { type ReactNode, useState } from 'react';
import { RequestHelper } from '@/core/requests';
import { validateWebsiteURL } from '@/core/validation';
import type { MessageId } from '@/locales';
import { useCopy } from '@/meeting/access';
import { Button, buttonClasses } from '@/ui/button/Button';
import { IconButton } from '@/ui/button/IconButton';
import { SavingForm } from '@/ui/form/SavingForm';
import { TextField } from '@/ui/form/TextField';
import { useSaving } from '@/ui/form/useSaving';
import { Page, PageHead } from '@/ui/frames/Page';
import { ExternalLink } from '@/ui/link/ExternalLink';
import { Link } from '@/ui/link/Link';
import { Modal, ModalActions, ModalBody, ModalHeader, ModalTitle } from '@/ui/modal';
import { Text, useMessage } from '@/ui/text';
import { Toasts } from '@/ui/toast';
import { editPath, showPath } from '../addresses';
import { type Show, ShowAPI, ShowStore } from '../data';
import { ShowShareButton } from '../show/ShareButton';
import { ShowBreadcrumb } from '../show/ShowHeader';

export const PodcastProviders = [
  'apple',
  'google',
  'pormiel',
  'amazon',
  'spotify',
  'stitcher',
  'tunein',
  'pandora',
  'iheart',
] as const;
type Provider = (typeof PodcastProviders)[number];

const listingOf = (show: Show, provider: Provider) => {
  const field = ShowStore.getProviderURLField(provider);
  return (field && show.publishers_url[field]) || '';
};

function Sign({ provider }: { provider: Provider }) {
  const path = RequestHelper.prefixApiUrl(`/images/pormiel/podcast-provider-${provider}`);
  return <img src={`${path}.png`} srcSet={`${path}@2x.png 2x`} alt="" width="40" height="40" />;
}

/** Where else the show can be listed, and how that is done. */
export function ShowPublishPage({ show }: { show: Show }) {
  const say = useMessage();
  return (
    <Page kind="narrow">
      <ShowBreadcrumb show={show}>
        <Text id="breadcrumb.show.publish" />
      </ShowBreadcrumb>
      <PageHead title={<Text id="show_publish.submit.title" />}>
        {show.rss && (
          <ExternalLink
            id="rss"
            href={RequestHelper.getFullUrl(`/${show.rss}`)}
            target="_blank"
            className={buttonClasses({ look: 'tertiary' })}
          >
            <Text id="share_button.rss_feed" />
          </ExternalLink>
        )}
        <ShowShareButton show={show} />
      </PageHead>
      <div className="stack stack--wide">
        <Step
          title="show_publish.edit.title"
          description="show_publish.edit.description"
          action="show_publish.edit.action"
          to={editPath(show.slug)}
        />
        <Step
          title="show_publish.upload.title"
          description="show_publish.upload.description"
          action="show_publish.upload.action"
          to={showPath(show.slug, '/episode/new')}
        />
        <p>
          <Text id="show_publish.submit.description" />
        </p>
        <div>
          {PodcastProviders.map((provider) => {
            const isListed = listingOf(show, provider) !== '';
            const name = say(`show_publish.${provider}.header`);
            return (
              <div key={provider} className="episode">
                <div className="line">
                  <Sign provider={provider} />
                  <div>
                    <h3 className="strong">{name}</h3>
                    <p className="small quiet">
                      <Text id={`show_publish.${provider}.subheader`} />
                    </p>
                  </div>
                </div>
                <IconButton
                  className="add-provider"
                  icon={isListed ? 'check' : 'add'}
                  label={say('show_publish.modal.submit', { provider: name })}
                  onClick={() => ModalActions.show(<PublishProviderModal provider={provider} show={show} />)}
                />
              </div>
            );
          })}
        </div>
      </div>
    </Page>
  );
}

type StepProps = { title: MessageId; description: MessageId; action: MessageId; to: string };
const Step = ({ title, description, action, to }: StepProps) => (
  <section>
    <h2 className="title">
      <Text id={title} />
    </h2>
    <p>
      <Text id={description} />
    </p>
    <Link to={to}>
      <Text id={action} />
    </Link>
  </section>
);

/** The steps on one directory's own site, and the show's address there afterwards. */
function PublishProviderModal({ provider, show }: { provider: Provider; show: Show }) {
  const say = useMessage();
  const name = say(`show_publish.${provider}.header`);
  const link = say(`show_publish.${provider}.link`);
  const [url, setUrl] = useState(listingOf(show, provider));
  const rich = {
    provider: name,
    br: <br />,
    a: (words: ReactNode) => (
      <ExternalLink href={link} target="_blank">
        {words}
      </ExternalLink>
    ),
  };
  const [copied, copy] = useCopy();
  const saving = useSaving();
  const save = async () => {
    const refusal = validateWebsiteURL(url);
    if (refusal) return { error: refusal };
    const field = ShowStore.getProviderURLField(provider)!;
    const answer = await ShowAPI.update(show.slug, { [field]: url });
    if (answer.error === undefined) {
      Toasts.success(<Text id="show_publish.submit.success" values={{ provider: name }} />);
      ModalActions.hide();
    } else Toasts.error(<Text id="show_publish.submit.error" values={{ provider: name }} />);
    return answer;
  };
  return (
    <Modal size="large" onClose={ModalActions.hide}>
      <ModalHeader>
        <ModalTitle>{name}</ModalTitle>
      </ModalHeader>
      <ModalBody className="stack stack--wide">
        <p>
          <Text id={`show_publish.${provider}.description`} values={rich} />
        </p>
        {show.rss && (
          <section className="stack">
            <h4 className="strong">
              <Text id="show_publish.modal.feed_copy" />
            </h4>
            <div className="line line--wrap">
              <code>{RequestHelper.getFullUrl(`/${show.rss}`)}</code>
              <Button look="tertiary" onClick={() => void copy(RequestHelper.getFullUrl(`/${show.rss}`))}>
                <Text id={copied ? 'buttons.copied' : 'buttons.copy'} />
              </Button>
            </div>
          </section>
        )}
        <section className="stack">
          <h4 className="strong">
            <Text id="show_publish.modal.feed_submit" values={{ provider: name }} />
          </h4>
          <p>
            <Text id={`show_publish.${provider}.feed_submit.description`} values={rich} />
          </p>
          <ExternalLink id="rss" href={link} target="_blank" className={buttonClasses({ look: 'tertiary' })}>
            <Text id="show_publish.modal.submit" values={{ provider: name }} />
          </ExternalLink>
          <p className="small quiet">
            <Text id={`show_publish.${provider}.feed_submit.note`} />
          </p>
        </section>
        <SavingForm saving={saving} onSave={save}>
          <TextField
            name="provider-url"
            label={<Text id="show_publish.modal.url" values={{ provider: name }} />}
            note={<Text id="show_publish.modal.feed_save.description" values={{ provider: name }} />}
            value={url}
            onChange={({ target }) => setUrl(target.value)}
          />
        </SavingForm>
      </ModalBody>
    </Modal>
  );
}
