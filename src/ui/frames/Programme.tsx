import type { ReactNode } from 'react';
import { About } from '../button/About';
import { classes } from '../classes';
import './home.css';

type Props = {
  time: ReactNode;
  name: ReactNode;
  /** The one that is on now: large, with the button that joins it. */
  first?: boolean;
  /** What stands under the name. */
  note?: ReactNode;
  /** How far away it is, or what can be done. */
  end?: ReactNode;
};

/** What a day holds, in order. */
export function Programme({ children }: { children: ReactNode }) {
  return <ul className="programme">{children}</ul>;
}

export function ProgrammeItem({ time, name, first, note, end }: Props) {
  return (
    <About>
      {(nameId) => (
        <li className={classes('programme__item', first && 'programme__item--first')}>
          <span className="programme__time">{time}</span>
          <div>
            <h2 id={nameId} className={first ? 'poster' : 'programme__name'}>
              {name}
            </h2>
            {note}
          </div>
          {end && <div className="programme__end quiet">{end}</div>}
        </li>
      )}
    </About>
  );
}
