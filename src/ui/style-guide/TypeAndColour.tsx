/*
 * Shows the text styles, each applied by its class name, and a swatch for each colour role.
 */
import type { CSSProperties } from 'react';
import { Card } from '../card/Card';

/**
 * Each word must be the name of a CSS variable without its dashes: 'surface' becomes
 * `var(--surface)`, handed to the swatch as --swatch. Since that is a reference and not a fixed
 * colour, the swatches follow a change of brand or theme without a render.
 */
const roles = 'surface raised sunken paper line edge quiet text accent danger warning'.split(' ');

export function TypeAndColour() {
  return (
    <>
      <Card title="Type">
        <div className="stack">
          <p className="poster">On now</p>
          <p className="display">Contact details</p>
          <p className="title">Hi Hanna Berg!</p>
          <p className="lead">Lead, for a line under a heading</p>
          <p>
            Body text, for reading. <b className="strong">Strong, for names.</b>
          </p>
          <p className="small quiet">Small and quiet, for what you may skip</p>
        </div>
      </Card>
      <Card title="Colour roles">
        <ul className="guide__swatches">
          {roles.map((role) => (
            <li key={role}>
              <span className="guide__swatch" style={{ '--swatch': `var(--${role})` } as CSSProperties} />
              {role}
            </li>
          ))}
        </ul>
      </Card>
    </>
  );
}
