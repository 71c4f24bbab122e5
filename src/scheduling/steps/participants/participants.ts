/*
 * Describes the question about guests and the three settings that it opens. Their components are
 * imported dynamically, so none of these modules is a static dependency here.
 */
import { late } from '@/ui/loading/late';
import { SchedulingDetailsStore as Form } from '../../details';
import type { Question, Setting, SettingId } from '../../wizard/Step';

export const participants: Question = {
  id: 'participants',
  // A function, so that the title follows the form if the meeting becomes a webinar.
  title: () => (Form.get('isWebinar') ? 'schedule.panelists.title' : 'schedule.participants.question'),
  // A meeting without guests is allowed, so this question never holds anybody up.
  isAnswered: () => true,
  Ask: late(async () => (await import('./ParticipantsStep')).ParticipantsStep),
  Answer: late(async () => (await import('./ParticipantsAnswer')).ParticipantsAnswer),
};

/** Only the question above opens it. */
const unlisted = (id: SettingId, label: Setting['label'], Edit: Setting['Edit']): Setting => ({
  id,
  label,
  // Kept out of the list of settings, so the value below has nothing to show.
  isListed: () => false,
  value: () => '',
  Edit,
});

/**
 * The ids are those that the menu in ParticipantsStep passes to open.
 */
export const waysToAddContacts: readonly Setting[] = [
  unlisted(
    'add_contact',
    'schedule.add_contact.title',
    late(async () => (await import('./AddContact')).AddContact),
  ),
  unlisted(
    'upload_csv',
    'schedule.upload_csv.title',
    late(async () => (await import('./UploadContacts')).UploadCsv),
  ),
  unlisted(
    'upload_vcard',
    'schedule.upload_vcard.title',
    late(async () => (await import('./UploadContacts')).UploadVcard),
  ),
];
