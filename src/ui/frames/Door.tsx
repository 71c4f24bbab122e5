import type { CSSProperties, ReactNode } from 'react';
import { Avatar } from '../avatar/Avatar';
import { AvatarHelpers } from '../avatar/AvatarHelpers';
import { Text } from '../text';
import './door.css';

export type Host = { name: string; picture?: string | null };

type Props = {
  /** The brand, in large letters. */
  brand?: ReactNode;
  /** Small lines at the end: legal pages, the language. */
  foot?: ReactNode;
  /**
   * What stands beside the column: the people one will meet, for those who sign in or up; before a meeting its host;
   * else the paper alone. Nobody who isn't in the meeting is shown at its door.
   */
  beside?: 'people' | Host;
  children: ReactNode;
};

/** The page of everyone who isn't inside: one narrow column, and something quiet beside it. */
export function Door({ brand, foot, beside, children }: Props) {
  return (
    <div className="door">
      <main className="door__in">
        {brand}
        {children}
        {foot && <footer className="door__foot">{foot}</footer>}
      </main>
      {beside === 'people' ? (
        <div className="door__people" aria-hidden="true">
          <div className="door__person" />
          <div className="door__person" />
        </div>
      ) : (
        <aside
          className="door__host fs-exclude"
          style={beside && ({ '--hue': AvatarHelpers.getAvatarHue(beside.name) } as CSSProperties)}
        >
          {beside && (
            <>
              <Avatar name={beside.name} src={beside.picture} />
              <p>
                <b className="strong">{beside.name}</b>
                <br />
                <Text id="account.role_name.organizer" />
              </p>
            </>
          )}
        </aside>
      )}
    </div>
  );
}
