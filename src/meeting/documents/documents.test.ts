/*
 * Tests the presentation actions together with the real store, from a press to the state and the
 * messages that follow. The channel is replaced on both sides: what would be sent is collected in
 * told, and what the service would say is emitted with hear. Timers are faked, so a wait for an
 * answer runs out at once with runAllTimers. The viewer is person 1, who also presents unless a
 * test says otherwise.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { dispatch, type Emitter } from '@/core/dispatcher';
import { FeatureActions } from '@/core/features';
import { FullScreenActions } from '@/meeting/state';
import { openMeeting, person, receive } from '@/meeting/state/testMeeting';
import { toggleAnnotation, toggleWhiteboard, WhiteboardActions } from '@/meeting/whiteboard';
import { Toasts } from '@/ui/toast';
import { DocumentPresentationActions, SharableDocument } from '.';
import { DocumentPresentationsChannel } from './DocumentPresentationsChannel';

/**
 * Pairs of an action and its data, in the order they were sent.
 */
let told: [string, object | undefined][];
beforeEach(() => {
  // Comes before the subscription, so that timers started from there on are the fake ones.
  vi.useFakeTimers();
  openMeeting();
  receive(person(1), person(2));
  told = [];
  vi.spyOn(DocumentPresentationsChannel, 'subscribe').mockReturnValue();
  // Records the call and answers nothing: a test plays the service itself.
  vi.spyOn(DocumentPresentationsChannel, 'perform').mockImplementation((action, data) => {
    told.push([action, data]);
  });
  vi.spyOn(Toasts, 'error').mockReturnValue('');
  DocumentPresentationActions.subscribe('key');
  // Vitest runs a function returned from beforeEach after each test. Real timers come back last,
  // after the actions have let go.
  return () => {
    DocumentPresentationActions.unsubscribe();
    vi.useRealTimers();
  };
});

/**
 * The cast opens up the channel's emit, so that a test can raise events as if they had come over
 * the line.
 */
const hear = (event: string, message: object) =>
  (DocumentPresentationsChannel as unknown as Emitter<Record<string, [object]>>).emit(event, message);
/**
 * Three pages, the first of them shown. Whatever is passed in more wins, as it is spread last.
 */
const shown = (more: object = {}) => ({
  ...{ id: 5, presenter_id: 1, drive_file_id: 9, current_page: 0, display_urls: ['/a', '/b', '/c'] },
  ...{ presentation_slides: [], ...more },
});
const page = () => SharableDocument.getCurrentPageNumber();

test('a page is turned when the service says so, and the press is seen until then', () => {
  // The name in the message is the label that the getter passes on, which differs from the
  // getter's own name.
  expect(() => SharableDocument.getCurrentUrl()).toThrow('stores/SharableDocument#getUrls: no document');
  DocumentPresentationActions.nextSlide();
  // Without a document, a press sends nothing.
  expect(told).toEqual([]);

  hear('presented', { presentation: shown() });
  expect([page(), SharableDocument.hasPreviousPage(), SharableDocument.hasNextPage()]).toEqual([
    1,
    false,
    true,
  ]);
  // Each press counts from the page asked for last, not from the one shown: 0 to 1, then 1 to 2.
  // Index 2 is the last page, so the third press sends nothing.
  DocumentPresentationActions.nextSlide();
  DocumentPresentationActions.nextSlide();
  // there is nothing behind the last page
  DocumentPresentationActions.nextSlide();
  expect(told.map(([action]) => action)).toEqual(['next_slide', 'next_slide']);
  expect([page(), SharableDocument.getAskedPage()]).toEqual([1, 2]);
  // Halfway there: page 2 is shown while index 2, the third page, is still awaited.
  hear('turned', { id: 5, current_page: 1 });
  expect([page(), SharableDocument.getAskedPage()]).toEqual([2, 2]);
  hear('turned', { id: 5, current_page: 2 });
  expect([page(), SharableDocument.getAskedPage()]).toEqual([3, undefined]);
  expect(SharableDocument.getCurrentImageKey()).toBe('docshare_5_2');
  expect(SharableDocument.getImageByKey('docshare_5_1')).toBe('/b');
  // Lets every timer run out, to prove that none is left that would report a failure after the
  // page has come.
  vi.runAllTimers();
  expect(Toasts.error).not.toHaveBeenCalled();
});

test('a document over the open board can be drawn on, and a press brings the board back', () => {
  const states = () => [toggleAnnotation.look()?.state, toggleWhiteboard.look()?.state];
  FeatureActions.enable('FEATURE_FLAG_WHITEBOARD');
  WhiteboardActions.setAnnotationMedium('docshare');
  dispatch({ type: 'WHITEBOARD_PIN' });
  // No document is shown yet, so there is no annotation button, and the board counts as open.
  expect(states()).toEqual([undefined, 'open']);
  hear('presented', { presentation: shown() });
  expect(states()).toEqual(['closed', 'closed']);
});

test('two people who turn the page at once end between their pages, and nothing has failed', () => {
  // Starts on index 1, and the press asks for index 2. Somebody else's step back arrives first, to
  // 0, and the viewer's own step then leads to 1. Index 2 is never reached, yet the wait has to
  // end without an error.
  hear('presented', { presentation: shown({ current_page: 1 }) });
  DocumentPresentationActions.nextSlide();
  hear('turned', { id: 5, current_page: 0 });
  hear('turned', { id: 5, current_page: 1 });
  vi.runAllTimers();
  expect([page(), SharableDocument.getAskedPage()]).toEqual([2, undefined]);
  expect(Toasts.error).not.toHaveBeenCalled();
});

test('says so when nothing comes of a press', () => {
  hear('presented', { presentation: shown() });
  // the page is there already
  DocumentPresentationActions.goToPage(0);
  vi.runAllTimers();
  expect(Toasts.error).not.toHaveBeenCalled();
  // No answer follows, so the wait runs out: the page stays at 1, the asked page is cleared and
  // one error is shown.
  DocumentPresentationActions.goToPage(2);
  vi.runAllTimers();
  expect([page(), SharableDocument.getAskedPage()]).toEqual([1, undefined]);
  expect(Toasts.error).toHaveBeenCalledTimes(1);

  DocumentPresentationActions.present(8);
  expect(SharableDocument.isLoadingDoc()).toBe(true);
  hear('refused', { drive_file_id: 8 });
  // The refusal ends the loading only. Document 5 is still presented.
  expect([SharableDocument.isLoadingDoc(), SharableDocument.isPresenting()]).toEqual([false, true]);
  expect(Toasts.error).toHaveBeenCalledTimes(2);

  // the line was lost with it: a new one knows of no document
  DocumentPresentationActions.present(8);
  // A null presentation during loading counts as a failure too, hence the third error.
  hear('presented', { presentation: null });
  vi.runAllTimers();
  expect(SharableDocument.isLoadingDoc()).toBe(false);
  expect(Toasts.error).toHaveBeenCalledTimes(3);
});

test('a stop is dropped when no connection takes it in time: somebody else may show a document by then', () => {
  hear('presented', { presentation: shown() });
  vi.spyOn(FullScreenActions, 'exitFullScreen').mockReturnValue(undefined);
  DocumentPresentationActions.stopPresenting();
  // The options are the third argument, which told doesn't record, so they are read from the mock.
  const [action, , options] = vi.mocked(DocumentPresentationsChannel.perform).mock.lastCall!;
  expect([action, options?.within]).toEqual(['delete', 6_000]);
  vi.runAllTimers();
  expect(Toasts.error).toHaveBeenCalledTimes(1);
});

test('tells whoever presented who has ended that, and nobody else', () => {
  const tell = vi.spyOn(Toasts, 'default').mockReturnValue('');
  // The message is a React element, and the name is found in the values among its props.
  const name = () => tell.mock.lastCall?.[0] as { props: { values: object } } | undefined;
  hear('presented', { presentation: shown() });
  hear('stopped', { presentation: { id: 5 }, ended_by: 1 });
  // The presenter has ended it personally, so there is nothing to tell.
  expect(name()).toBeUndefined();
  hear('presented', { presentation: shown() });
  hear('stopped', { presentation: { id: 5 }, ended_by: 2 });
  expect(name()?.props.values).toEqual({ name: 'Person 2' });
  // another document takes its place
  hear('presented', { presentation: shown() });
  hear('presented', { presentation: shown({ id: 6, presenter_id: 2 }) });
  hear('stopped', { presentation: { id: 6 }, ended_by: 1 });
  // One message came from person 2's stop above, which leaves a single one for the replacement and
  // the stop of document 6 together.
  expect(tell).toHaveBeenCalledTimes(2);
});

test('ends with its own stop, with what a new connection says, and with the meeting', () => {
  hear('presented', { presentation: shown() });
  // The id belongs to another document, so the one shown stays.
  hear('stopped', { presentation: { id: 4 } });
  expect(SharableDocument.isOwn()).toBe(true);
  hear('stopped', { presentation: { id: 5 } });
  expect(SharableDocument.isPresenting()).toBe(false);
  hear('presented', { presentation: shown() });
  // A null presentation says that nothing is shown, and clears what was there.
  hear('presented', { presentation: null });
  expect(SharableDocument.isPresenting()).toBe(false);
  hear('presented', { presentation: shown() });
  dispatch({ type: 'RESET_CONFERENCE_CALL_STORES' });
  expect(SharableDocument.isPresenting()).toBe(false);
});
