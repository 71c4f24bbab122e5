/*
 * Shows the whole glyph set and a list of pictures in one panel whose size and background can be
 * changed. The names come from the keys of `glyphs`, so a glyph added there appears without an
 * edit here. They are split into two groups by their first letter, and each group goes through
 * Glyphs. Size and darkness reach the icons through a CSS variable and a class on the surrounding
 * panel, not through props on each icon.
 */
import { type CSSProperties, useState } from 'react';
import { AssetPath } from '@/core/platform';
import { Button } from '../button/Button';
import { Card } from '../card/Card';
import { classes } from '../classes';
import { glyphs } from '../icon/glyphs';
import { Icon, type IconName } from '../icon/Icon';
import { ExternalLink } from '../link/ExternalLink';
import { pictures } from './pictures';

/**
 * Object.keys is typed as string[], so the cast is needed to pass the names to Icon.
 */
const names = Object.keys(glyphs) as IconName[];
/**
 * Goes by the first character alone: "Lock" would pass, while "microphone-slash" does not. The two
 * filters below use this test and its negation, so each name lands in exactly one group.
 */
const isVector = (name: string) => /^[A-Z]/.test(name);

/**
 * The name is also the React key, which works because the keys of an object are unique.
 */
function Glyphs({ of }: { of: IconName[] }) {
  return (
    <ul className="all-icons__group">
      {of.map((name) => (
        <li key={name} className="all-icons__cell">
          <Icon name={name} />
          {name}
        </li>
      ))}
    </ul>
  );
}

/** Every glyph, and the pictures that have a path of their own, at any size, on light and on dark. */
export function IconGallery() {
  // Adds the class `dark` to the gallery's panel only; the theme of the page stays as it is.
  const [dark, setDark] = useState(false);
  // A number in em, from 2 to 5 in steps of 0.2. valueAsNumber keeps it a number where `value`
  // would give a string. At 2 both the output and --icon-size read "2em"; the style object is cast
  // because CSSProperties does not list custom properties.
  const [size, setSize] = useState(2);
  return (
    <Card title="Icons" id="icons">
      <div className="line line--wrap">
        <Button look="info" size="small" onClick={() => setDark(!dark)}>
          Toggle Color
        </Button>
        <input
          id="fsize"
          type="range"
          aria-label="Size"
          min={2}
          max={5}
          step={0.2}
          value={size}
          onChange={(event) => setSize(event.target.valueAsNumber)}
        />
        <output htmlFor="fsize">{size}em</output>
      </div>
      <div
        className={classes('all-icons', dark && 'dark')}
        style={{ '--icon-size': `${size}em` } as CSSProperties}
      >
        <Glyphs of={names.filter((name) => !isVector(name))} />
        <Glyphs of={names.filter(isVector)} />
        <ul className="all-icons__group all-icons__group--pictures">
          {pictures.map((path) => (
            <li key={path} className="all-icons__cell">
              <img src={AssetPath.getPath(path)} alt="" loading="lazy" />
              {path}
            </li>
          ))}
        </ul>
        <div className="line line--wrap">
          <ExternalLink
            className="button button--tertiary button--small"
            href="https://lucide.dev/icons/"
            target="_blank"
          >
            All icons of the set
          </ExternalLink>
        </div>
      </div>
    </Card>
  );
}
