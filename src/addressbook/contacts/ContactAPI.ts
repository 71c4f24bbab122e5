/*
 * Sends the address book's requests and turns each answer into dispatched actions. A request runs
 * through settle with handlers for success and failure, and callers get an outcome with data or an
 * error instead of an exception. The contact store is both listened to and asked: its events show
 * whether a list has gone stale on its way, and its pending contacts show whether a new one still
 * belongs to whoever is signed in. Calls into a meeting are held by contact while they run.
 */
import { createElement } from 'react';
import { dispatch } from '@/core/dispatcher';
import { sendError } from '@/core/errors';
import {
  deleteOnce,
  type Failure,
  isRefusal,
  isRequestError,
  type Outcome,
  RequestHelper,
  refusalOf,
  settle,
} from '@/core/requests';
import { Text } from '@/ui/text';
import { Toasts } from '@/ui/toast';
import type { ContactDetails, ContactId, CreationMethod, ReceivedContact } from './Contact';
import { ContactStore } from './ContactStore';
import type { ContactRequest, NewContact } from './contactPayloads';

const PATH = '/address_book/';
const CONFLICT = 409;

/**
 * Spread into the handlers of a request, to announce its beginning and its end by kind. Imports
 * and calls into a meeting go without.
 */
const framed = (requestType: ContactRequest) => ({
  starting: () => dispatch({ type: 'CONTACT_API_REQUEST_STARTING', requestType }),
  done: () => dispatch({ type: 'CONTACT_API_REQUEST_DONE', requestType }),
});

/** The service answers a change with a list of one. */
type Changed = readonly [ReceivedContact];
export interface Imported {
  readonly contacts: readonly ReceivedContact[];
  /** Who in the file is no contact, and why. */
  readonly left_out: readonly string[];
}

async function upload(path: string, field: string, file: File): Promise<Imported> {
  const form = new FormData();
  form.append(field, file);
  const answer = await RequestHelper.post<Imported | Imported['contacts'] | { readonly error: string }>(
    PATH + path,
    form,
  );
  // This refusal comes in the body of an answer that post didn't reject, so it is thrown here to
  // reach the same failure handler as the rest.
  if ('error' in answer) throw new ImportRefusal(answer.error);
  // A bare list names nobody who was left out, so both forms come out alike.
  return 'contacts' in answer ? answer : { contacts: answer, left_out: [] };
}
/** The file arrived, and the service could do nothing with it: `message` is the id of a text. */
class ImportRefusal extends Error {}
const reasonOf = (error: unknown): Failure =>
  error instanceof ImportRefusal ? error.message : refusalOf(error);

/**
 * Counts what has changed in the store. Only a difference between two readings matters, not the
 * number itself.
 */
let changes = 0;
for (const event of ['CREATE', 'UPDATE', 'DESTROY', 'IMPORTED_CSV', 'IMPORTED_VCARD'] as const)
  ContactStore.listen(event, () => {
    changes += 1;
  });

/** Contacts who are being called into a meeting just now. */
const calling = new Map<ContactId, Promise<Outcome>>();

/** What the address book asks of the service. */
export const ContactAPI = {
  getAll(): Promise<Outcome<readonly ReceivedContact[]>> {
    // If this is 4 and a contact is confirmed before the list arrives, the counter says 5: the
    // list is dropped and asked for again, until nothing changes in between.
    const before = changes;
    return settle(() => RequestHelper.getJSON<readonly ReceivedContact[]>(PATH), {
      ...framed('getAll'),
      async succeed(contacts) {
        // a long list may not know of somebody who was added while it was on its way
        if (changes !== before) await ContactAPI.getAll();
        else dispatch({ type: 'RECEIVE_CONTACTS', contacts });
      },
      reason: 'errors.fetch',
      fail(_, error) {
        sendError('api/Contact#getAll', error);
        // Carries the error itself, where the failed changes below carry the reason.
        dispatch({ type: 'RECEIVE_CONTACTS_ERROR', error });
      },
    });
  },

  // The contact is expected in the store under its _uuid before the answer comes. The service's
  // answer is joined to it by that _uuid, which is also put into the outcome.
  async create(contact: NewContact, method?: CreationMethod): Promise<Outcome<ReceivedContact>> {
    const { _uuid } = contact;
    const { data, error } = await settle(() => RequestHelper.postJSON<Changed>(PATH, contact), {
      ...framed('create'),
      succeed([created]) {
        // Whoever has signed in meanwhile doesn't get the contact of the one before.
        if (ContactStore.findCreated(_uuid))
          dispatch({ type: 'CREATE_CONTACT', contact: { ...created, _uuid }, method });
      },
      // A conflict means that the contact exists already and has a text of its own. Otherwise
      // refusalOf picks the reason, with the general text to fall back on: a 500 ends there.
      reason: (failure) =>
        isRequestError(failure) && failure.status === CONFLICT
          ? 'errors.contact.create_duplicate'
          : refusalOf(failure, 'errors.contact.create'),
      fail(reason, failure) {
        // A refusal is an answer for the person who typed, so only other failures are reported.
        if (!isRefusal(failure)) sendError('api/Contact#create', failure);
        // The contact goes along so that its _uuid tells which entry to take back.
        dispatch({ type: 'CREATE_CONTACT_ERROR', error: reason, contact });
      },
    });
    return data ? { data: { ...data[0], _uuid } } : { error };
  },

  // Inside this method the name changes means the entered details and hides the counter above.
  update: (id: number, changes: Partial<ContactDetails>) =>
    settle(() => RequestHelper.putJSON<Changed>(`${PATH}${id}`, changes), {
      ...framed('update'),
      succeed: ([changed]) => dispatch({ type: 'UPDATE_CONTACT', contact: changed }),
      reason: (failure) => refusalOf(failure, 'errors.contact.update'),
      fail(error, failure) {
        if (!isRefusal(failure)) sendError('api/Contact#update', failure);
        dispatch({ type: 'UPDATE_CONTACT_ERROR', error });
      },
    }),

  delete: ({ id }: { readonly id: number }) =>
    settle(() => deleteOnce(`${PATH}${id}`), {
      ...framed('delete'),
      succeed: () => dispatch({ type: 'DELETE_CONTACT', contactId: id }),
      reason: 'errors.contact.delete',
      // Each failure is reported here, refusals included, unlike in create and update.
      fail(error, failure) {
        sendError('api/Contact#delete', failure);
        dispatch({ type: 'DELETE_CONTACT_ERROR', error });
      },
    }),

  importCsv: (file: File) =>
    settle(() => upload('csv_file_upload', 'csv_file', file), {
      // Spreads both lists into the action, so those who were left out arrive together with the
      // new contacts.
      succeed: (imported) => dispatch({ type: 'IMPORT_CSV_CONTACTS', ...imported }),
      reason: reasonOf,
      fail: (error) => dispatch({ type: 'IMPORT_CSV_CONTACTS_ERROR', error }),
    }),
  importVcard: (file: File) =>
    settle(() => upload('vcard_file_upload', 'vcard', file), {
      succeed: (imported) => dispatch({ type: 'IMPORT_VCARD_CONTACTS', ...imported }),
      reason: reasonOf,
      fail: (error) => dispatch({ type: 'IMPORT_VCARD_CONTACTS_ERROR', error }),
    }),

  /** Without a meeting one for two begins, and this page goes there. Whoever presses twice calls once. */
  inviteToMeeting(
    contact: { readonly id: ContactId; readonly name: string },
    conferenceCallId?: number | null,
  ): Promise<Outcome> {
    // A second press gets the promise of the first, and with it the same outcome, without another
    // request.
    const held = calling.get(contact.id);
    if (held) return held;
    const call = settle(
      () =>
        RequestHelper.postJSON<{ access_code: string }>('/conferences/one_on_one_video_meeting', {
          contact_id: contact.id,
          conference_call_id: conferenceCallId ?? null,
        }),
      {
        succeed({ access_code }) {
          // With a meeting given, the contact is called into that one and this page stays where it
          // is.
          if (conferenceCallId) return;
          RequestHelper.goToCall(access_code, {
            skipJoin: true,
            one_on_one_contact_id: contact.id,
            contact_name: contact.name,
          });
        },
        fail(_, error) {
          sendError('api/Contact#startVideoMeeting', error);
          Toasts.error(createElement(Text, { id: 'errors.contact.meeting' }));
        },
        // Without this the contact would stay in the map, and every later press would get the old
        // outcome back.
        done: () => calling.delete(contact.id),
      },
    );
    calling.set(contact.id, call);
    return call;
  },
};
