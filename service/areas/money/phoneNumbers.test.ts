/*
 * Runs the telephone routes against a test service with two signed-in people, checking that
 * neither sees, changes or takes over the other's entries. The steps build on each other: later
 * refusals need the entries made earlier.
 */
import { expect, it } from 'vitest';
import { startTestService, Visitor } from '../../testing';

it('keeps each person’s telephones from all others', async () => {
  const service = await startTestService();
  const enter = async (username: string) => {
    const visitor = await Visitor.open(service, username);
    return visitor;
  };
  const hanna = await enter('hanna@northlight.example');
  const marta = await enter('marta@northlight.example');
  const number = { country_code: 'DE', national_number: '1512345678', receive_sms: true };
  const { id } = (await hanna.post('/phone_numbers', number)).body;
  // pressed twice
  expect((await hanna.post('/phone_numbers', number)).body).toEqual({ id, ...number });
  expect((await marta.get('/phone_numbers')).body).toEqual([]);
  // For her the entry doesn't exist, so the answer is 404 and not a refusal that would admit it
  // does.
  expect((await marta.put(`/phone_numbers/${id}`, number)).status).toBe(404);
  expect((await marta.delete(`/phone_numbers/${id}`)).status).toBe(404);
  // A call from it is one person's. Canada and the United States share their code, and nobody dials the leading zero.
  expect((await marta.post('/phone_numbers', { ...number, national_number: '01512345678' })).status).toBe(
    409,
  );
  // The same digits under another country code are another telephone, so this is accepted and
  // becomes what the change to CA runs into.
  const hers = (await marta.post('/phone_numbers', { ...number, country_code: 'US' })).body;
  expect((await hanna.put(`/phone_numbers/${id}`, { ...number, country_code: 'CA' })).status).toBe(409);
  expect((await marta.put(`/phone_numbers/${hers.id}`, number)).status).toBe(409);
  expect((await hanna.put(`/phone_numbers/${id}`, { ...number, national_number: 'x' })).status).toBe(422);
  // The refused changes have left the entry as it was.
  expect((await hanna.get('/phone_numbers')).body).toEqual([{ id, ...number }]);
  // The client takes out of its list whatever the answer names.
  expect((await hanna.delete(`/phone_numbers/${id}`)).body.id).toBe(id);
  expect((await hanna.get('/phone_numbers')).body).toEqual([]);
  // A visitor opened without a username isn't signed in.
  expect((await (await Visitor.open(service)).get('/phone_numbers')).status).toBe(401);
  await service.close();
});
