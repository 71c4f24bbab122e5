/*
 * Answers which features hold for the caller, as a list of type and param. The company is chosen
 * in order: that of the meeting if one is found, then the requested organization if the session
 * administers it, else the caller's current company. An organization_id from anybody else is
 * passed over without an error.
 */
import type { Service } from '../../../ground/service';
import { findAccount, sessionAdministers } from '../../people/accounts/rights';
import { featuresOf } from '../../people/features';
import { findCompany } from '../../people/organizations/Company';
import { currentCompany } from '../../people/organizations/currentCompany';
import { meetingById } from './findMeeting';

/** The features of the signed-in person and their company; with a meeting, what holds there for everybody. */
export function serveFeatures(service: Service): void {
  const { http, data } = service;
  http.get('/features', (request) => {
    const { conference_call_id, organization_id } = request.query as Record<string, string | undefined>;
    const account = findAccount(data, request.session.accountId);
    const meeting = meetingById(service, conference_call_id);
    const isAdministrator = organization_id && sessionAdministers(data, request.session, organization_id);
    const company = meeting
      ? findCompany(service, meeting.organization_id)
      : isAdministrator
        ? findCompany(service, organization_id)
        : currentCompany(service, request);
    return [...featuresOf(service, { company, account, meeting })].map(([type, param]) => ({ type, param }));
  });
}
