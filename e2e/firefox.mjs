#!/usr/bin/env node
/*
 * Firefox for Playwright, which drives it over the web's own protocol (WebDriver BiDi). Two things go wrong between them,
 * and are put right on the way.
 */
import { spawn } from 'node:child_process';
import { createInterface } from 'node:readline';
import { WebSocket, WebSocketServer } from 'ws';
import { findFirefox } from '../scripts/firefox.mjs';

const ADDRESS = /(?<=WebDriver BiDi listening on )ws:\S+/;
/** How dark a page is, and the like. Where a Firefox can't set that yet, the driver would end: it hears that all went well. */
const MAY_FAIL = 'emulation.setMediaFeaturesOverride';
/** The driver fills fields in a way that React takes for its own. The browser itself does it as somebody who types. */
const FILLING = {
  before: 'window.__pw_bidiInsertText(',
  after: "document.execCommand('insertText', false, ",
};

const firefox = spawn(findFirefox(), process.argv.slice(2), { stdio: ['ignore', 'inherit', 'pipe'] });
firefox.on('exit', (code) => process.exit(code ?? 1));
process.on('SIGTERM', () => firefox.kill());

createInterface({ input: firefox.stderr }).on('line', (line) => {
  const [address] = ADDRESS.exec(line) ?? [];
  if (!address) {
    console.error(line);
    return;
  }
  const server = new WebSocketServer({ host: '127.0.0.1', port: 0 });
  server.on('listening', () =>
    console.error(line.replace(ADDRESS, `ws://127.0.0.1:${server.address().port}`)),
  );
  server.on('connection', (driver, { url }) => join(driver, new WebSocket(address + url)));
});

/** Passes on what driver and browser say to each other. */
function join(driver, browser) {
  const forgiven = new Set();
  const opened = new Promise((resolve) => browser.once('open', resolve));
  driver.on('message', async (data) => {
    const text = String(data).replace(FILLING.before, FILLING.after);
    if (text.includes(MAY_FAIL)) forgiven.add(JSON.parse(text).id);
    await opened;
    browser.send(text);
  });
  browser.on('message', (data) => {
    const text = String(data);
    const { id } = forgiven.size > 0 ? JSON.parse(text) : {};
    driver.send(forgiven.delete(id) ? JSON.stringify({ type: 'success', id, result: {} }) : text);
  });
  driver.on('close', () => browser.close());
  browser.on('close', () => driver.close());
}
