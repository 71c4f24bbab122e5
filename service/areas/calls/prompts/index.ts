import { z } from 'zod';
import { DIAL_IN_NUMBER_LOCALES } from '../../../../src/core/constants';
import { defineArea } from '../../../ground/area';
import { formParts } from '../../../ground/formParts';
import { Refusal } from '../../../ground/Refusal';
import { soundEnding } from '../../../ground/soundEnding';
import { languageOf } from '../../../mails';
import { languageAsked } from '../../../refusals';
import { administeredCompany } from '../../people/console/administration';

declare module '../../../ground/area' {
  interface Tables {
    prompts: StoredPrompt;
  }
}

/** A recording that callers of a company's meetings hear in place of the usual greeting. */
interface StoredPrompt {
  id: number;
  organization_id: number;
  /** Null from the upload until it is saved as a greeting. */
  locale: string | null;
  /** The usual greeting that it replaces. */
  name: string;
  key: string;
  made_at: number;
}

const HOUR_S = 3600;
const MOST_UNSAVED = 10;
const USUAL_LOCALE = 'en-US';

const NewPrompt = z.object({
  url: z.string().min(1).max(2000),
  locale: z.enum(DIAL_IN_NUMBER_LOCALES),
  name: z.enum(['greeting_plus_enter_conf']),
});
const Upload = z.object({ organization_id: z.number() });

const inXml = (text: string) => text.replaceAll('&', '&amp;').replaceAll('<', '&lt;');

/** The greetings that companies record themselves, one for each locale of their dial-in numbers. */
export default defineArea({
  tables: { prompts: { by: ['organization_id', 'key'] } },
  start(service) {
    const { http, tables, tokens, files, newId, limits } = service;
    const { prompts } = tables;

    const greetingsOf = (organization_id: number) =>
      prompts.find({ organization_id, locale: { not: null } }, { order: 'id' });
    const documentOf = ({ key, made_at: _, ...prompt }: StoredPrompt) => ({
      ...prompt,
      url: files.address(key),
    });

    http.get('/custom_prompt', (request) =>
      greetingsOf(administeredCompany(service, request).id).map(documentOf),
    );

    /** A form as an object store signs it: its holder may send one sound within the hour. */
    http.post('/custom_prompt/generate_upload_url', (request) => {
      const { id } = administeredCompany(service, request);
      return {
        url: '/custom_prompt/uploads',
        token: tokens.sign('greeting', { organization_id: id }, HOUR_S),
      };
    });

    http.post('/custom_prompt/uploads', { config: { csrf: false } }, async (request, reply) => {
      let owner: z.infer<typeof Upload> | undefined;
      for await (const part of formParts(request)) {
        if (part.type === 'field') {
          if (part.fieldname === 'token') owner = tokens.read('greeting', String(part.value));
          continue;
        }
        // The file comes last, so nobody makes us read it without the token.
        if (!owner || part.fieldname !== 'file')
          throw new Refusal(403, 'This upload has expired. Choose the file again.');
        const { organization_id } = owner;
        limits.count(`greetings of company ${organization_id}`, 100, HOUR_S);
        const bytes = await part.toBuffer();
        const ending = soundEnding(bytes);
        if (!ending) throw new Refusal(422, 'This file is no MP3 or WAV recording, whatever its name says.');
        const key = files.newKey(`greeting${ending}`);
        await files.write(key, bytes);
        // Sounds that were never saved make room: a form has one, and few are open at a time.
        const unsaved = prompts.find({ organization_id, locale: null }, { order: '-id' });
        for (const [place, old] of unsaved.entries())
          if (place >= MOST_UNSAVED || old.made_at < Date.now() - 24 * HOUR_S * 1000) remove(old);
        prompts.put({ id: newId(), organization_id, locale: null, name: '', key, made_at: Date.now() });
        return reply
          .type('application/xml')
          .send(`<PostResponse><Location>${inXml(files.address(key))}</Location></PostResponse>`);
      }
      throw new Refusal(422, 'File is required.');
    });

    http.post('/custom_prompt', (request) => {
      const { id: organization_id } = administeredCompany(service, request);
      const { url, locale, name } = NewPrompt.parse(request.body);
      // Only what was uploaded for this very company: the address alone could be of anybody's file.
      const sent = prompts
        .find({ organization_id, locale: null })
        .find(({ key }) => url.split('?')[0]!.endsWith(`/${key}`));
      if (!sent) throw new Refusal(422, { url: ['Choose the file again.'] });
      if (greetingsOf(organization_id).some((held) => held.locale === locale && held.name === name)) {
        const reader = languageOf(service, languageAsked(service.data, request));
        const language = new Intl.DisplayNames([reader], { type: 'language' }).of(locale);
        throw new Refusal(422, {
          locale: [`There is a greeting for ${language} already. Delete it before you add another one.`],
        });
      }
      return documentOf(prompts.put({ ...sent, locale, name }));
    });

    http.delete<{ Params: { id: string } }>('/custom_prompt/:id', (request) => {
      const { id: organization_id } = administeredCompany(service, request);
      const prompt = prompts.last({ id: Number(request.params.id), organization_id });
      if (!prompt) throw new Refusal(404, 'There is no such greeting.');
      remove(prompt);
      return { id: prompt.id };
    });

    function remove({ id, key }: StoredPrompt) {
      prompts.remove({ id });
      void files.delete(key);
    }

    /** In which languages callers can be greeted: everybody's own, and those that the company has recorded. */
    http.get('/prompt_locales', (request) => {
      const { id } = administeredCompany(service, request);
      return [...new Set([USUAL_LOCALE, ...greetingsOf(id).map(({ locale }) => locale)])];
    });
  },
});
