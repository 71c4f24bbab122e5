/*
 * Fetches and changes the current company over HTTP and turns the outcome into a dispatched
 * action, so the new record reaches readers through the store. Reads go through `receive` and
 * changes through `change`; both give `settle` one request together with what to do on success and
 * on failure. Changes also carry a request type, from which `phasesOf` makes their start and end
 * known.
 */
import { errorReporter, messageOf } from '@/core/errors';
import { type Failure, isRequestError, RequestHelper, refusalOf, settle } from '@/core/requests';
import type { OrganizationRecord } from './OrganizationRecord';
import { OrganizationServerActions } from './OrganizationServerActions';
import type { OrganizationRequestType } from './OrganizationStore';
import { phasesOf } from './phasesOf';

const CURRENT = '/current_organization/';

const receive = (path: string, tag: string, reason: string) =>
  settle(() => RequestHelper.getJSON<OrganizationRecord>(path), {
    succeed: OrganizationServerActions.receiveOrganization,
    reason,
    // The error itself goes to the reporter, while the store gets the fixed message id, whatever
    // went wrong.
    fail(_, error) {
      errorReporter.sendError(tag, error);
      OrganizationServerActions.receiveOrganizationError(reason);
    },
  });

/**
 * `reasonFor` has two tasks: it picks the reason for a refusal, and it decides whether the error
 * is reported at all.
 */
const change = (
  requestType: OrganizationRequestType,
  send: () => Promise<OrganizationRecord>,
  reasonFor: (error: unknown) => Failure,
) =>
  settle(send, {
    ...phasesOf(requestType),
    succeed: OrganizationServerActions.updateOrganization,
    reason: reasonFor,
    fail: (reason) => OrganizationServerActions.updateOrganizationError(messageOf(reason)),
  });

function upload(requestType: OrganizationRequestType, field: string, file: File) {
  const form = new FormData();
  // Both uploads share one path, so the field's name is what tells an icon from a logo.
  form.append(field, file);
  return change(
    requestType,
    () => RequestHelper.put<OrganizationRecord>(`${CURRENT}upload_image/`, form),
    (error) => {
      // 422 is the service's verdict on the picture, in its own words.
      if (!isRequestError(error, 422)) errorReporter.sendError('api/Organization#upload_image', error);
      return refusalOf(error);
    },
  );
}

/** The requests about the company whose address the page was opened at. */
export const OrganizationAPI = Object.freeze({
  get: () => receive(CURRENT, 'api/Organization#get', 'errors.organization.get'),
  // Encoding keeps an id within its own path segment: "a/b" is sent as "a%2Fb".
  getById: (id: number | string) =>
    receive(
      `${CURRENT}${encodeURIComponent(id)}/`,
      'api/Organization#getById',
      'organization.getById.failed',
    ),

  // The nulls have to be written out, since JSON leaves out keys that are undefined and the body
  // would then name no colour.
  restoreDefaultColors: () =>
    change(
      'RESTORE_DEFAULT_COLORS',
      () => RequestHelper.putJSON<OrganizationRecord>(CURRENT, { primary_color: null, accent_color: null }),
      (error) => {
        errorReporter.sendError('api/Organization#update', error);
        return 'errors.organization.update';
      },
    ),
  uploadIconImage: (file: File) => upload('UPLOADING_ICON_IMAGE', 'image_icon_file', file),
  uploadLogoImage: (file: File) => upload('UPLOADING_LOGO_IMAGE', 'image_logo_file', file),
});
