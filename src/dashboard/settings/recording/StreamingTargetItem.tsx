/*
 * Draws one streaming target as an entry of a list: a switch that bears its name and, while it is
 * on, the instructions and text fields that it needs. The service's own target, `ORVIK`, has the
 * switch alone. No state is kept here: what is shown comes from `settings`, and each change goes
 * up through `onChange` as a new object.
 */
import { AssetPath } from '@/core/platform';
import { messageFor, serverText } from '@/locales';
import type { StreamingTargetSettings } from '@/session/account';
import { useSite } from '@/ui/contexts';
import { TextField } from '@/ui/form/TextField';
import { Toggle } from '@/ui/form/Toggle';
import { ExternalLink } from '@/ui/link/ExternalLink';
import { Text } from '@/ui/text';
import { fieldsOf, STREAMING_TARGET_LINKS, STREAMING_TARGET_NAMES } from './streamingTargets';

/**
 * `onChange` gets the whole entry, not just what changed. Its `target` has to stay as it was,
 * since the owner finds the entry to replace by it.
 */
type Props = { settings: StreamingTargetSettings; onChange: (settings: StreamingTargetSettings) => void };

/** Names the service's own streaming page by the site's sign and address. */
function OrvikTargetTitle() {
  const { image_icon, image_icon_2x, domain } = useSite();
  // The domain is drawn in any case, the picture only where the site has one, and the sharper
  // picture only where there is a second.
  const brand = (
    <span className="streaming-target__brand">
      {image_icon && (
        <img src={image_icon} srcSet={image_icon_2x && `${image_icon_2x} 2x`} alt="" height={20} />
      )}
      {domain}
    </span>
  );
  return <Text id="streaming_target.ORVIK.name" values={{ brand }} />;
}

/** Names another service, by its picture too where it has one. */
function StreamingTargetTitle({ name }: { name: string }) {
  const picture = `/images/components/stream-target-setting-${name}`;
  // Undefined for a target such as `CUSTOM`, which has no entry there. Then `brand` is undefined
  // too, and no picture is asked for.
  const knownName = STREAMING_TARGET_NAMES[name];
  const brand = knownName && (
    <span className="streaming-target__brand">
      <img
        src={AssetPath.getPath(`${picture}.png`)}
        srcSet={`${AssetPath.getPath(`${picture}@2x.png`)} 2x`}
        alt=""
        height={20}
      />
      <Text id={knownName} />
    </span>
  );
  return <Text id={messageFor('streaming_target.', `${name}.name`, serverText(name))} values={{ brand }} />;
}

/** One place to which meetings can be streamed, with what it takes to reach it. */
export function StreamingTargetItem({ settings, onChange }: Props) {
  // Keys of `settings` other than these two become text fields by way of `fieldsOf`, so a new key
  // in the account's data shows up as a field without a change here.
  const { target, enabled } = settings;
  const isOwn = target === 'ORVIK';
  const link = STREAMING_TARGET_LINKS[target];
  return (
    <li className="streaming-target stack stack--tight">
      <Toggle
        toggleType="small left"
        checked={enabled}
        onChange={() => onChange({ ...settings, enabled: !enabled })}
      >
        {isOwn ? <OrvikTargetTitle /> : <StreamingTargetTitle name={target} />}
      </Toggle>
      {enabled && !isOwn && (
        <>
          <p className="quiet">
            <Text
              id={messageFor('streaming_target.', `${target}.instructions`, serverText(''))}
              values={{
                // For a target without an entry in `STREAMING_TARGET_LINKS` this gives undefined
                // instead of a link without an address.
                a: (words) =>
                  link && (
                    <ExternalLink href={link} target="_blank">
                      {words}
                    </ExternalLink>
                  ),
              }}
            />
          </p>
          <div className="pair">
            {fieldsOf(settings).map(({ key, value }) => (
              <TextField
                key={key}
                id={`${target}.${key}`}
                className="fs-exclude"
                label={
                  <Text id={messageFor('streaming_target.', `${target}.fields.${key}`, serverText(key))} />
                }
                autoComplete="off"
                maxLength={500}
                value={value}
                onChange={(event) => onChange({ ...settings, [key]: event.target.value.trim() })}
              />
            ))}
          </div>
        </>
      )}
    </li>
  );
}
