import { errorReporter, messageOf } from '@/core/errors';
import { isRequestError, RequestHelper } from '@/core/requests';
import { settle } from '../settle';
import { inPhases } from './inPhases';
import type { OrganizationRecord } from './OrganizationRecord';
import { OrganizationServerActions } from './OrganizationServerActions';
import type { OrganizationRequestType } from './OrganizationStore';

const CURRENT = '/current_organization/';

const receive = (request: Promise<OrganizationRecord>, tag: string, failure: string) =>
  settle(request, {
    succeed: OrganizationServerActions.receiveOrganization,
    fail(error) {
      errorReporter.sendError(tag, error);
      OrganizationServerActions.receiveOrganizationError(failure);
    },
  });

const change = (
  requestType: OrganizationRequestType,
  send: () => Promise<OrganizationRecord>,
  textOf: (error: unknown) => string,
) =>
  inPhases(requestType, () =>
    settle(send(), {
      succeed: OrganizationServerActions.updateOrganization,
      fail: (error) => OrganizationServerActions.updateOrganizationError(textOf(error)),
    }),
  );

function upload(requestType: OrganizationRequestType, field: string, file: File): Promise<void> {
  const form = new FormData();
  form.append(field, file);
  return change(
    requestType,
    () => RequestHelper.put<OrganizationRecord>(`${CURRENT}upload_image/`, form),
    (error) => {
      // 422 is the service's verdict on the picture, in its own words.
      if (!isRequestError(error, 422)) errorReporter.sendError('api/Organization#upload_image', error);
      return messageOf(error);
    },
  );
}

/** The requests about the company whose address the page was opened at. */
export const OrganizationAPI = Object.freeze({
  get: () => receive(RequestHelper.getJSON(CURRENT), 'api/Organization#get', 'errors.organization.get'),
  getById: (id: number | string) =>
    receive(
      RequestHelper.getJSON(`${CURRENT}${encodeURIComponent(id)}/`),
      'api/Organization#getById',
      'organization.getById.failed',
    ),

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
