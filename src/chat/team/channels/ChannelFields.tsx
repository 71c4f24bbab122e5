/*
 * Draws the two text fields of a channel and keeps no state: values come in as `channel`, and
 * edits go out through `onChange`.
 */
import { TextField } from '@/ui/form/TextField';
import { Text } from '@/ui/text';
import { slugText } from './slugText';

interface Channel {
  readonly slug: string;
  readonly description: string;
}

/**
 * A change holds only the edited field, such as `{ description: 'News' }`, so the owner has to
 * merge it into the channel. The slug passes through `slugText` first, so the field shows the
 * converted text.
 */
type Props = { channel: Channel; onChange: (change: Partial<Channel>) => void };

/** What a channel is called, and what it is about. */
export const ChannelFields = ({ channel: { slug, description }, onChange }: Props) => (
  <>
    <TextField
      id="slug"
      label={<Text id="dashboard.chat.create_channel_modal.channel_name" />}
      note={<Text id="dashboard.chat.create_channel_modal.channel_name_note" />}
      autoComplete="off"
      maxLength={80}
      value={slug}
      onChange={({ target }) => onChange({ slug: slugText(target.value) })}
    />
    <TextField
      label={<Text id="dashboard.chat.create_channel_modal.channel_description" />}
      maxLength={1000}
      value={description}
      onChange={({ target }) => onChange({ description: target.value })}
    />
  </>
);
