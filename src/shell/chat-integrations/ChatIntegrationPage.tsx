/*
 * Two exported pages share one component that either sends an administrator straight on to the
 * product's path or shows everybody else a card whose button opens a prefilled mail. The product
 * key picks a row of PRODUCTS and is also spliced into the text ids, so the two pages differ by
 * that key alone.
 */
import { useEffect } from 'react';
import { Paths } from '@/core/constants';
import { QueryString, RequestHelper } from '@/core/requests';
import { Button } from '@/ui/button/Button';
import { Card } from '@/ui/card/Card';
import { useAccount, useSite } from '@/ui/contexts';
import { LoadingScreen } from '@/ui/loading/LoadingScreen';
import { Text, useMessage } from '@/ui/text';
import { EntryPage } from '../entry/EntryPage';

/**
 * Each key becomes part of ids such as add_to_slack.email.subject, so a further product needs its
 * own add_to_ texts besides a row here.
 */
const PRODUCTS = {
  slack: {
    path: Paths.ADD_TO_SLACK,
    box: 'addToSlackError',
    button: 'requestSlack',
    support: 'slack_integration_support_url',
    request: 'add_to_slack.button.request_slack',
  },
  teams: {
    path: Paths.ADD_TO_TEAMS,
    box: 'addToTeamsError',
    button: 'requestTeams',
    support: 'teams_integration_support_url',
    request: 'add_to_teams.button.request_teams',
  },
} as const;

/** Where an outside chat product gets our app: administrators go on at once, all others can ask theirs. */
function ChatIntegrationPage({ product }: { product: keyof typeof PRODUCTS }) {
  const say = useMessage();
  const { admin_role } = useAccount();
  const { display_name = '', info } = useSite();
  const { path, box, button, support, request } = PRODUCTS[product];
  const isAdministrator = Boolean(admin_role);
  // Leaving the page is a side effect, so it waits until after the render; meanwhile an
  // administrator sees the loading screen and not the card.
  useEffect(() => {
    if (isAdministrator) RequestHelper.goToUrl(path);
  }, [isAdministrator, path]);
  if (isAdministrator) return <LoadingScreen />;
  // Composed at the click, in the language then in use. Where the site has no support address for
  // this product, support_article is an empty string.
  const mail = () =>
    QueryString.stringify({
      subject: say(`add_to_${product}.email.subject`, { display_name }),
      body: say(`add_to_${product}.email.body`, { display_name, support_article: info?.[support] ?? '' }),
    });
  return (
    <EntryPage title={`add_to_${product}.error.greeting`}>
      <Card id={box} className="stack">
        <h1 className="title">
          <Text id={`add_to_${product}.error.greeting`} />
        </h1>
        <p>
          <Text id={`add_to_${product}.error.but_wait_theres_more`} values={{ brand: display_name }} />
        </p>
        <p>
          <Text id={`add_to_${product}.error.instructions`} />
        </p>
        <Button id={button} onClick={() => void RequestHelper.openWindow(`mailto:?${mail()}`)}>
          <Text id={request} values={{ display_name }} />
        </Button>
      </Card>
    </EntryPage>
  );
}

export const AddToSlackPage = () => <ChatIntegrationPage product="slack" />;
export const AddToTeamsPage = () => <ChatIntegrationPage product="teams" />;
