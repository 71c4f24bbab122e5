/*
 * Helps a host get a show listed in podcast directories. The page first shows what the show still
 * lacks, then a button for each directory, which opens a modal with the steps to take there. The
 * modal hands out the feed's address, links to the directory's site and saves the listing's
 * address into the show's publishers_url field for that directory. That saved address is the one
 * thing that marks a directory as done, both in the count at the top and in the button's icon.
 */
import { type ReactNode, useState } from 'react';
import { Paths } from '@/core/constants';
import { RequestHelper } from '@/core/requests';
import { validateWebsiteURL } from '@/core/validation';
import { buttonClasses } from '@/ui/button/Button';
import { useCopy } from '@/ui/copy';
import { SavingForm } from '@/ui/form/SavingForm';
import { TextField } from '@/ui/form/TextField';
import { useSaving } from '@/ui/form/useSaving';
import { Page, PageHead } from '@/ui/frames/Page';
import { Icon } from '@/ui/icon/Icon';
import { ExternalLink } from '@/ui/link/ExternalLink';
import { Link } from '@/ui/link/Link';
import { Modal, ModalActions, ModalBody, ModalHeader, ModalTitle } from '@/ui/modal';
import { Text, useMessage } from '@/ui/text';
import { Toasts } from '@/ui/toast';
import { editPath, showPath } from '../addresses';
import { type Show, ShowAPI, ShowStore } from '../data';
import { webAddress } from '../public/webAddress';
import { ShowShareButton } from '../show/ShareButton';
import { ShowBreadcrumb } from '../show/ShowHeader';
import './publish.css';

/**
 * The order here is the order on the page. Each word is also part of message ids and of an image's
 * file name, so adding one takes texts, both sizes of picture and a field known to ShowStore.
 */
const PodcastProviders = [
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
/**
 * Derived from the list, so the type grows with it and a misspelt provider doesn't compile.
 */
type Provider = (typeof PodcastProviders)[number];

/**
 * Both a provider without a field and a field without an address come out as an empty string, so
 * callers have one value to test for "not listed".
 */
const listingOf = (show: Show, provider: Provider) => {
  const field = ShowStore.getProviderURLField(provider);
  return (field && show.publishers_url[field]) || '';
};

function Sign({ provider }: { provider: Provider }) {
  const path = RequestHelper.prefixApiUrl(`/images/pormiel/podcast-provider-${provider}`);
  return <img src={`${path}.png`} srcSet={`${path}@2x.png 2x`} alt="" width="32" height="32" />;
}

/** Where else the show can be listed, and how that is done. */
export function ShowPublishPage({ show }: { show: Show }) {
  const say = useMessage();
  // Counts saved addresses; whether the directory really shows the podcast isn't asked. Two saved
  // ones among the nine give 2 of 9.
  const listed = PodcastProviders.filter((provider) => listingOf(show, provider) !== '').length;
  // Each check gives either false or the label of what is lacking, and filter(Boolean) drops the
  // false ones. A show with a description but no cover or category leaves two labels, which the
  // first step joins with a comma; an empty list marks that step as done.
  const missing = [
    !show.description && say('show_form.description'),
    !show.image && say('show_publish.edit.cover'),
    show.show_category_relationships.length === 0 && say('show_form.category'),
  ].filter(Boolean);
  return (
    <Page kind="wide">
      <ShowBreadcrumb show={show} />
      <PageHead
        title={<Text id="breadcrumb.show.publish" />}
        figure={<Text id="show_publish.listed" values={{ count: listed, total: PodcastProviders.length }} />}
      >
        {show.rss && (
          <ExternalLink
            id="rss"
            href={RequestHelper.getFullUrl(`/${show.rss}`)}
            target="_blank"
            className={buttonClasses({ look: 'tertiary' })}
          >
            <Icon name="rss" size="small" />
            <Text id="share_button.rss_feed" />
          </ExternalLink>
        )}
        <ShowShareButton show={show} />
      </PageHead>
      <ul className="ready">
        <Step name="edit" isDone={missing.length === 0} to={editPath(show.slug)}>
          <Text id="show_publish.edit.missing" /> <strong>{missing.join(', ')}</strong>
        </Step>
        <Step
          name="upload"
          isDone={show.podcast_episode_count > 0}
          to={showPath(show.slug, '/episode/new')}
        />
      </ul>
      <h2 className="title">
        <Text id="show_publish.submit.title" />
      </h2>
      <p className="quiet">
        <Text id="show_publish.submit.description" /> <Text id="show_publish.submit.once" />
      </p>
      <ul className="directories">
        {PodcastProviders.map((provider) => {
          // Used twice: the address takes the place of the subheader, and its presence turns the
          // plus into a check.
          const listing = listingOf(show, provider);
          return (
            <li key={provider}>
              <button
                type="button"
                className="directory add-provider"
                onClick={() => ModalActions.show(<PublishProviderModal provider={provider} show={show} />)}
              >
                <Sign provider={provider} />
                <span className="directory__what">
                  <b className="strong">{say(`show_publish.${provider}.header`)}</b>
                  <span className="small quiet">
                    {listing || <Text id={`show_publish.${provider}.subheader`} />}
                  </span>
                </span>
                <Icon name={listing ? 'check' : 'add'} size="small" />
              </button>
            </li>
          );
        })}
      </ul>
    </Page>
  );
}

/**
 * The keys are the names that Step accepts, through keyof typeof, so a new step begins here. as
 * const keeps the ids as literal types, which lets them pass as message ids.
 */
const STEPS = {
  edit: {
    title: 'show_publish.edit.title',
    description: 'show_publish.edit.description',
    action: 'show_publish.edit.action',
  },
  upload: {
    title: 'show_publish.upload.title',
    description: 'show_publish.upload.description',
    action: 'show_publish.upload.action',
  },
} as const;

type StepProps = {
  name: keyof typeof STEPS;
  /**
   * Hides the description and whatever is left to do, but the link stays, so a finished step can
   * still be opened.
   */
  isDone: boolean;
  to: string;
  /** What is left to do. */
  children?: ReactNode;
};

/** What a directory asks of a podcast before it lists it. */
const Step = ({ name, isDone, to, children }: StepProps) => (
  <li>
    <Icon name={isDone ? 'check' : 'minus'} size="small" />
    <div>
      <h2 className="strong">
        <Text id={STEPS[name].title} />
      </h2>
      {!isDone && (
        <p className="small quiet">
          <Text id={STEPS[name].description} /> {children}
        </p>
      )}
    </div>
    <Link to={to}>
      <Text id={STEPS[name].action} />
    </Link>
  </li>
);

/** The steps on one directory's own site, and the show's address there afterwards. */
function PublishProviderModal({ provider, show }: { provider: Provider; show: Show }) {
  const say = useMessage();
  const name = say(`show_publish.${provider}.header`);
  // The address of the directory's own site is kept among the messages, under the provider's name,
  // and not in the code.
  const link = say(`show_publish.${provider}.link`);
  // Starts with the saved address and then belongs to the field: typing changes it without
  // touching the show.
  const [url, setUrl] = useState(listingOf(show, provider));
  // Taken from the show rather than from the field, so the link under the field leads to what was
  // saved and not to what is being typed. An address that webAddress refuses gets no link.
  const listing = webAddress(listingOf(show, provider));
  // What the translated texts may contain: the name, a line break and a link. Translators decide
  // where these stand in the sentence.
  const rich = {
    provider: name,
    br: <br />,
    // Receives the words between the message's link tags and wraps them in a link to the
    // directory's site.
    a: (words: ReactNode) => (
      <ExternalLink href={link} target="_blank">
        {words}
      </ExternalLink>
    ),
  };
  const [copied, copy] = useCopy();
  // Computed even for a show without a feed, but the step that displays and copies it is rendered
  // only when show.rss is set.
  const feed = RequestHelper.getFullUrl(`/${show.rss}`);
  const saving = useSaving();
  // Checks the address, saves it and gives the outcome back to SavingForm. The modal closes on
  // success alone, so after a failure the typed address is still there to try again.
  const save = async () => {
    // A truthy result is the reason for refusing. It is returned in the same shape as a failed
    // request, and nothing is sent.
    const refusal = validateWebsiteURL(url);
    if (refusal) return { error: refusal };
    // The lookup can come back empty, as listingOf allows for, but the exclamation mark tells
    // TypeScript that it doesn't here. A provider without a field would break this promise and
    // send the address under a wrong key.
    const field = ShowStore.getProviderURLField(provider)!;
    // Taken before the request, while this modal is the one on screen, and called only after the
    // answer.
    const close = ModalActions.closer();
    // The computed key means that one field is sent, so the listings at other directories aren't
    // part of the update.
    const answer = await ShowAPI.update(show.slug, { [field]: url });
    if (answer.error === undefined) {
      Toasts.success(<Text id="show_publish.submit.success" values={{ provider: name }} />);
      close();
    } else Toasts.error(<Text id="show_publish.submit.error" values={{ provider: name }} />);
    // The answer is returned in both cases, so the form learns of an error as well as the toast.
    return answer;
  };
  return (
    <Modal size="large" onClose={ModalActions.hide}>
      <ModalHeader>
        <ModalTitle>{name}</ModalTitle>
      </ModalHeader>
      <ModalBody>
        <p className="quiet">
          <Text id={`show_publish.${provider}.description`} values={rich} />
        </p>
        <ol className="numbered">
          {show.rss && (
            <li>
              <b className="strong">
                <Text id="show_publish.modal.feed_copy" />
              </b>
              <div className="line line--wrap">
                <code>{feed}</code>
                <Link onClick={() => void copy(feed)}>
                  <Text id={copied ? 'buttons.copied' : 'buttons.copy'} />
                </Link>
              </div>
            </li>
          )}
          <li>
            <b className="strong">
              <Text id="show_publish.modal.feed_submit" values={{ provider: name }} />
            </b>
            <p>
              <Text id={`show_publish.${provider}.feed_submit.description`} values={rich} />
            </p>
            <ExternalLink
              id="rss"
              href={link}
              target="_blank"
              className={buttonClasses({ look: 'tertiary' })}
            >
              <Text id="show_publish.modal.submit" values={{ provider: name }} />
            </ExternalLink>
            <p className="small quiet">
              <Text id={`show_publish.${provider}.feed_submit.note`} />
            </p>
          </li>
          <li>
            <b className="strong">
              <Text id="show_publish.modal.save" values={{ provider: name }} />
            </b>
            <SavingForm saving={saving} onSave={save} back={ModalActions.hide} backText="buttons.close">
              <TextField
                name="provider-url"
                label={<Text id="show_publish.modal.url" values={{ provider: name }} />}
                note={<Text id="show_publish.modal.feed_save.description" values={{ provider: name }} />}
                value={url}
                onChange={({ target }) => setUrl(target.value)}
              />
              {listing && (
                <ExternalLink href={listing} target="_blank">
                  {listing}
                </ExternalLink>
              )}
            </SavingForm>
          </li>
        </ol>
        <ExternalLink id="get_support" href={Paths.SUPPORT} target="_blank">
          <Text id="show_publish.modal.support" />
        </ExternalLink>
      </ModalBody>
    </Modal>
  );
}
