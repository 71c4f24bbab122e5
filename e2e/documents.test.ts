/*
 * Follows one presented document through a meeting of three: the presenter turns pages, the others
 * see the same page, and a late arrival gets the current one. It then checks what happens when
 * somebody else wants to present, first against the document and then screen against screen. The
 * steps build on each other, so the page expected at each point depends on all the turns before
 * it.
 */
import type { Page } from '@playwright/test';
import { pdfOf } from '../service/testing/pdfOf';
import { comeIn, ROOM, shareScreen, use } from './room';
import { axe, expect, test } from './test';

/**
 * Exact, or "Page 1" would also match "Page 10".
 */
const page = (viewer: Page, number: number) =>
  viewer.getByRole('img', { name: `Page ${number}`, exact: true });

test('somebody presents a document, turns it for all, and whoever comes late sees the same page', async ({
  page: host,
  newPerson,
}) => {
  const [ines, late] = [await newPerson(), await newPerson()];
  await host.goto('/');
  await comeIn(host, ROOM, { name: 'Hanna Berg' });
  await comeIn(ines, ROOM, { name: 'Ines Duarte' });

  await use(host, 'Share');
  await host.getByRole('menuitem', { name: 'Present files & media' }).click();
  const dialog = host.getByRole('dialog', { name: 'Present files & media' });
  await dialog.locator('input[type=file]').setInputFiles({
    name: 'Plan.pdf',
    mimeType: 'application/pdf',
    buffer: pdfOf('One', 'Two', 'Three'),
  });
  // A fresh upload is selected by itself, so it can be presented without another click.
  await expect(dialog.getByRole('radio', { name: 'Plan.pdf' })).toBeChecked();
  await axe(host);
  await dialog.getByRole('button', { name: 'Present', exact: true }).click();

  await expect(page(ines, 1)).toBeVisible();
  await expect(ines.getByText('Hanna Berg is presenting Plan.pdf')).toBeVisible();
  await axe(host);
  await host.getByRole('button', { name: 'Next page (→)' }).click();
  await expect(page(ines, 2)).toBeVisible();
  // whoever only looks on turns nothing
  await expect(ines.getByRole('button', { name: 'Next page (→)' })).toHaveCount(0);

  // Joins after the turn to page 2 and so never saw it happen; the current page has to be told to
  // newcomers.
  await comeIn(late, ROOM, { name: 'Kwame Boateng' });
  await expect(page(late, 2)).toBeVisible();

  await host.getByRole('navigation', { name: 'Pages' }).getByRole('button', { name: 'Page 3' }).click();
  await expect(page(late, 3)).toBeVisible();
  // One back from page 3, so the arrow keys turn the page for all just as the buttons do.
  await host.keyboard.press('ArrowLeft');
  await expect(page(ines, 2)).toBeVisible();

  // a guest who would show something else instead is asked first
  await use(ines, 'Share');
  await ines.getByRole('menuitem', { name: 'Share my screen' }).click();
  const question = ines.getByRole('dialog', { name: "End Hanna Berg's presentation?" });
  await axe(ines);
  await question.getByRole('button', { name: 'Cancel' }).click();
  // Cancelling leaves the presentation as it was, on the same page.
  await expect(page(ines, 2)).toBeVisible();

  // Sought within the document's own controls, so that no other button of this name is meant.
  await host.locator('#document_controls').getByRole('button', { name: 'Stop' }).click();
  await expect(page(ines, 2)).toBeHidden();
  await expect(page(late, 2)).toBeHidden();

  // of two screens the newer one is shown, and whoever shared the other learns why it is gone
  await shareScreen(ines);
  // The first screen must have arrived before the second is shared, or it wouldn't be certain
  // which is the newer.
  await expect(host.getByText('Ines Duarte is presenting')).toBeVisible();
  await shareScreen(host);
  await expect(ines.getByText('Hanna Berg ended your presentation.')).toBeVisible();
});
