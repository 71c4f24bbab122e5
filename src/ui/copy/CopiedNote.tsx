import { Text } from '@/ui/text';

/** Says to those who listen that a text is on the clipboard. */
export const CopiedNote = ({ copied }: { copied: boolean }) => (
  <span role="status" className="unseen">
    {copied && <Text id="dashboard.meeting_details.copy_url.confirm" />}
  </span>
);
