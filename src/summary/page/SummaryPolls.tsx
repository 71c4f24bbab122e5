import { Card } from '@/ui/card/Card';
import { Text } from '@/ui/text';
import type { SummaryPoll } from '../state';

/** What people were asked in the meeting, and how they voted. */
export const SummaryPolls = ({ polls }: { polls: readonly SummaryPoll[] }) =>
  polls.length > 0 && (
    <Card title={<Text id="call_summary.polls" />}>
      {polls.map(({ id, question, answers }) => (
        <div key={id} className="summary__poll">
          <p>{question}</p>
          <ul>
            {answers.map(({ id: answer, answer: words, vote_count }) => (
              <li key={answer} className="line">
                <span>{words}</span>
                {vote_count !== undefined && <span className="quiet">{vote_count}</span>}
              </li>
            ))}
          </ul>
          {answers.every(({ vote_count }) => vote_count === undefined) && (
            <p className="small quiet">
              <Text id="polls.hosts_only" />
            </p>
          )}
        </div>
      ))}
    </Card>
  );
