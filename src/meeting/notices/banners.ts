/*
 * Keeps the room's banners as records of a slice, found by their id, so there is at most one of
 * each kind. The add methods build whole records from fixed message ids, while the remove methods
 * need only the id. Both give back an action, and nothing changes until that is dispatched to the
 * slice store.
 */
import { ResourceSlice } from '@/core/slices';
import type { MessageId } from '@/locales';
import type { IconName } from '@/ui/icon/Icon';

export const BannerId = {
  MEDIA_FILE: 'MEDIA_FILE_PRESENTATION',
  DOCUMENT: 'DOCUMENT_PRESENTATION_BANNER',
  PRACTICE_MODE: 'WEBINAR_PRACTICE_MODE',
} as const;
export type BannerId = (typeof BannerId)[keyof typeof BannerId];

/** What the viewer does for everybody, and the way to end or begin it. */
interface Banner {
  readonly id: BannerId;
  readonly color: 'info' | 'warning';
  readonly icon: IconName;
  readonly description: MessageId;
  readonly primary_button_type: 'primary' | 'warning';
  readonly primary_button_text: MessageId;
  readonly primary_button_disabled?: boolean;
}

/**
 * The name fills in the message ids: 'document' gives 'document_presentation_banner.stop_sharing',
 * so both messages must exist for each name.
 */
const presenting = (id: BannerId, name: 'media_file' | 'document'): Banner => ({
  id,
  color: 'info',
  icon: 'info',
  description: `${name}_presentation_banner.description`,
  primary_button_type: 'primary',
  primary_button_text: `${name}_presentation_banner.stop_sharing`,
});
/**
 * Both states share one id, so adding the second replaces the first in its place instead of
 * putting two banners up.
 */
const practising = (isStarting: boolean): Banner => ({
  id: BannerId.PRACTICE_MODE,
  color: 'warning',
  icon: 'warning',
  description: 'webinar_practice_mode.description',
  primary_button_type: 'warning',
  primary_button_text: isStarting
    ? 'webinar_practice_mode.starting'
    : 'webinar_practice_mode.start_broadcasting',
  primary_button_disabled: isStarting,
});

/** The room's own banners. The service knows nothing of them. */
class BannersSlice extends ResourceSlice<Banner> {
  addBanner = (banners: readonly Banner[]) => this.addRecords(banners);
  addMediaPresentationBanner = () => this.addRecords([presenting(BannerId.MEDIA_FILE, 'media_file')]);
  addDocumentPresentationBanner = () => this.addRecords([presenting(BannerId.DOCUMENT, 'document')]);
  addWebinarPracticeModeBanner = () => this.addRecords([practising(false)]);
  addWebinarPracticeModeBannerInitializing = () => this.addRecords([practising(true)]);
  removeMediaPresentationBanner = () => this.deleteRecord({ id: BannerId.MEDIA_FILE });
  removeDocumentPresentationBanner = () => this.deleteRecord({ id: BannerId.DOCUMENT });
  removeWebinarPracticeModeBanner = () => this.deleteRecord({ id: BannerId.PRACTICE_MODE });

  /** In the order in which they came. */
  override getSortFunction = () => () => 0;
}
/**
 * With ofMeeting the records go when another meeting is opened, and nobody has to remove them one
 * by one.
 */
export const banners = new BannersSlice('banners', { ofMeeting: true });
