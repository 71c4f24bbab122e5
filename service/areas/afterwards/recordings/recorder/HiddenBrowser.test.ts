/*
 * Runs HiddenBrowser against a shell script that poses as the browser: it notes its profile's
 * path, leaves a helper writing there and kills itself before it answers anything.
 */
import { existsSync, mkdtempSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { expect, test } from 'vitest';
import { HiddenBrowser } from './HiddenBrowser';

test('a browser that crashes takes its helpers and its profile along, and nothing else', async () => {
  const folder = mkdtempSync(join(tmpdir(), 'velmora-'));
  const [program, profile] = [join(folder, 'browser'), join(folder, 'profile')];
  // its helper goes on writing when it is gone itself
  const script = `#!/bin/sh
for option; do case $option in --user-data-dir=*) profile=\${option#*=};; esac; done
echo $profile > ${profile}
mkdir $profile/Default
(while :; do : > $profile/Default/$((count += 1)); done) 2>/dev/null &
sleep 0.2
kill -9 $$`;
  writeFileSync(program, script, { mode: 0o700 });
  await expect(HiddenBrowser.start(program)).rejects.toThrow('The browser is gone.');
  const written = readFileSync(profile, 'utf8').trim();
  // The profile is removed without start waiting for it, hence the polling. It can only stay away
  // once the helper has stopped writing.
  await expect.poll(() => existsSync(written)).toBe(false);
  rmSync(folder, { recursive: true });
});
