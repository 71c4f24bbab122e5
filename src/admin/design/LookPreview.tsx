/*
 * Draws a small sample of the product in a look that may not be saved yet. The look becomes style
 * variables on the outer element, and the real logo, badge, tile and button classes inside take
 * their colours from there. To assistive technology the whole is one labelled image, since its
 * contents are inert and hidden.
 */
import { useStore } from '@/core/dispatcher';
import { Account } from '@/session/account';
import type { OrganizationRecord } from '@/session/organization';
import { lookVariables } from '@/session/organization/companyLook';
import { Badge } from '@/ui/badge/Badge';
import { BrandLogo } from '@/ui/brand/BrandLogo';
import { buttonClasses } from '@/ui/button/Button';
import { Text, useMessage } from '@/ui/text';
import { Tile } from '@/ui/tile/Tile';

/**
 * The look has whatever type lookVariables accepts, so the two can't drift apart; the page passes
 * its draft here.
 */
type Props = { company: OrganizationRecord; look: Parameters<typeof lookVariables>[0] };

/** A piece of the product in the colours that are being chosen. Nothing in it can be pressed. */
export function LookPreview({ company, look }: Props) {
  const say = useMessage();
  // The signed-in person's own name and picture fill the sample tile. Without a name it is empty
  // text, and without a picture Tile gets null.
  const [name = '', face] = useStore(Account, () => [Account.getPersonName(), Account.getAvatar()]);
  return (
    <div
      className="preview"
      data-brand
      style={lookVariables(look)}
      role="img"
      aria-label={say('design.preview')}
    >
      <div inert aria-hidden="true">
        <div className="preview__top">
          <BrandLogo name={company.name ?? ''} logo={company.logo ?? ''} icon={company.icon ?? ''} />
        </div>
        <div className="preview__line">
          <div>
            <p className="title">{company.name}</p>
            <Badge kind="live">
              <Text id="live_stream.live" />
            </Badge>
          </div>
          <span className={buttonClasses({ look: 'accent' })}>
            <Text id="dashboard.join_meeting.join" />
          </span>
        </div>
        <div className="preview__room">
          <Tile name={name} face={face ?? null} speaking />
        </div>
        <div className="preview__line">
          <p className="strong">{name}</p>
          <span className={buttonClasses({})}>
            <Text id="buttons.accept" />
          </span>
        </div>
      </div>
    </div>
  );
}
