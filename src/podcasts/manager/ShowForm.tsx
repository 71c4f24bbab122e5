/*
 * Edits a show or, without one, gathers the values for a new one. valuesOf flattens a show into
 * form values and bodyOf turns those into what is sent; on saving an existing show, both also run
 * over the show as it came, so that the two bodies can be compared. The slug takes a path of its
 * own: it is proposed from the name, or typed into a separate field and checked before it joins
 * the values. The cover stays outside the values and reaches `onSave` as a file.
 */
import { useEffect, useState } from 'react';
import { useStore } from '@/core/dispatcher';
import { Platform } from '@/core/platform';
import { changesIn } from '@/core/records';
import { type Outcome, RequestHelper } from '@/core/requests';
import { Account } from '@/session/account';
import { Button } from '@/ui/button/Button';
import { DropZone } from '@/ui/drop/DropZone';
import { useFileAddress } from '@/ui/drop/useFileAddress';
import { Checkbox } from '@/ui/form/Checkbox';
import { Field } from '@/ui/form/Field';
import { NativeSelect } from '@/ui/form/NativeSelect';
import { SavingForm } from '@/ui/form/SavingForm';
import { TextField } from '@/ui/form/TextField';
import { useEditedRecord } from '@/ui/form/useEditedRecord';
import { useSaving } from '@/ui/form/useSaving';
import { Text, useMessage } from '@/ui/text';
import { type Show, ShowAPI, ShowCategoryAPI, ShowCategoryStore, type ShowRating } from '../data';
import { PICTURES } from './pictures';

/**
 * Also the order in which the select lists them. Each needs a message under `show_form.rating.`.
 */
const RATINGS: readonly ShowRating[] = ['all_audiences', 'parental_control', 'explicit_language'];

/**
 * Without a show, these are the defaults of a new one. The form knows a single category, so only
 * the first relationship is read; an empty list gives undefined, which the select shows as a blank
 * option.
 */
const valuesOf = (show: Show | undefined) => ({
  name: show?.name ?? '',
  slug: show?.slug ?? '',
  status: show?.status ?? ('published' as const),
  description: show?.description ?? '',
  rating: show?.rating ?? ('all_audiences' as const),
  locked: show?.locked ?? null,
  publish_as_podcast: show?.publish_as_podcast ?? true,
  category: show?.show_category_relationships[0]?.show_category_id,
});

/** What the service is told about a show. */
export type ShowValues = Partial<ReturnType<typeof bodyOf>>;
/**
 * A category is replaced, not altered: each relationship there is gets marked with _destroy, and
 * the chosen category is added. With relationship 5 and category 3 chosen, the list is [{ id: 5,
 * _destroy: 1 }, { show_category_id: 3 }]. If no category is chosen the key is missing altogether,
 * so nothing is said about relationships.
 */
const bodyOf = ({ category, ...values }: ReturnType<typeof valuesOf>, show: Show | undefined) => ({
  ...values,
  ...(category !== undefined && {
    show_category_relationships_attributes: [
      ...(show?.show_category_relationships ?? []).map(({ id }) => ({ id, _destroy: 1 })),
      { show_category_id: category },
    ],
  }),
});

type Props = {
  show?: Show;
  /**
   * An undefined cover means that no new picture was dropped, not that the show has none. The
   * outcome is what the form's saving gets to see.
   */
  onSave: (body: ShowValues, cover: File | undefined) => Promise<Outcome>;
  /** Whether its picture is changed here too. */
  hasCover?: boolean;
};

/** What a show is called, what it is about, and how it looks. */
export function ShowForm({ show, onSave, hasCover = true }: Props) {
  const say = useMessage();
  const saving = useSaving();
  const isAdmin = useStore(Account, () => Account.isAdmin());
  // News of the show change only what nobody has touched.
  const [values, change] = useEditedRecord(valuesOf(show));
  // While this is true the slug is open for typing. What is typed lives in `word`, and values.slug
  // keeps the last accepted one until takeWord replaces it.
  const [isWord, setWord] = useState(false);
  const [word, typeWord] = useState('');
  const [cover, setCover] = useState<File>();
  const preview = useFileAddress(cover);
  const categories = useStore(ShowCategoryStore, () => ShowCategoryStore.all());
  // `void` drops the promise, since an effect may return nothing but a cleanup function.
  useEffect(() => void ShowCategoryAPI.index(), []);

  // Runs when the name loses focus. A slug that is already there ends it, so renaming a show
  // leaves its address alone. If the service has no proposal, the slug stays empty and the next
  // blur asks again.
  const propose = async () => {
    if (!values.name.trim() || values.slug) return;
    const { data } = await ShowAPI.generateSlug(values.name);
    if (data?.[0]) change({ slug: data[0] });
  };
  // Used by the slug's own button, by Enter in its field and by `save`. The show's id goes along
  // with the check, undefined for a new show. On an error the field stays open with what was
  // typed, and the returned answer carries the reason.
  const takeWord = async () => {
    const answer = await ShowAPI.validateSlug(word, show?.id);
    if (answer.error === undefined) {
      change({ slug: word });
      setWord(false);
    }
    return answer;
  };
  const save = async () => {
    // an address that was typed, and not taken yet, is meant too
    const isNew = isWord && word !== values.slug;
    // Checked before the show is sent: a refused slug ends the save with its own answer, and
    // onSave isn't called.
    const refused = isNew ? await takeWord() : undefined;
    if (refused?.error !== undefined) return refused;
    // takeWord has called `change`, but `values` in this run is still that of the render in which
    // it began. The new slug is therefore laid over it here; without that, the old one would be
    // sent.
    const body: ShowValues = bodyOf({ ...values, ...(isNew && { slug: word }) }, show);
    // A new show has nothing to compare with, so its whole body is sent.
    if (!show) return onSave(body, cover);
    // The show's host and an administrator may edit at once: each sends only what they have changed.
    const { show_category_relationships_attributes: category } = body;
    // Both sides come out of bodyOf and so have the same shape. The category's list is spread over
    // the result afterwards, so it goes along complete whenever a category is chosen: the entries
    // to destroy and the one to add belong together.
    const changes = changesIn(bodyOf(valuesOf(show), show), body);
    return onSave(
      { ...changes, ...(category && { show_category_relationships_attributes: category }) },
      cover,
    );
  };
  const unlisted = categories.filter((one) => one.unlisted).map(({ name }) => name);
  // Hiding goes by name: if categories 4 and 9 share a name and only 4 is unlisted, both
  // disappear. The show's present category stays in any case, or the select would have no option
  // for its value.
  const offered = categories.filter(({ id, name }) => !unlisted.includes(name) || id === values.category);
  const prefix = say('show_form.slug.prefix', { host: RequestHelper.getHost() });
  // A picture dropped just now comes before the stored one. With neither, the drop zone gets null
  // as its preview.
  const image = preview ?? (show?.image ? RequestHelper.prefixApiUrl(show.image) : undefined);

  return (
    <SavingForm isLong saving={saving} onSave={save}>
      {hasCover && (
        <DropZone
          id="uploadShowImage"
          accept={PICTURES}
          title={<Text id="upload_image.modal.drop_show_image" />}
          note={<Text id="upload_image.modal.file_requirements" />}
          preview={image ?? null}
          onDrop={(files) => setCover(files.at(-1))}
          onRefuse={() => saving.setNotice({ content: 'upload_image.modal.type_of_file_is_not_supported' })}
        />
      )}
      <TextField
        id="name"
        name="name"
        required
        maxLength={200}
        autoFocus={Platform.isAutoFocusAllowed()}
        label={<Text id="show_form.name" />}
        value={values.name}
        onChange={({ target }) => change({ name: target.value })}
        onBlur={() => void propose()}
      />
      {isWord ? (
        <div className="line line--wrap">
          <TextField
            name="slug"
            label={prefix}
            placeholder={say('show_form.slug.placeholder')}
            value={word}
            onChange={({ target }) => typeWord(target.value)}
            onKeyDown={(event) => {
              // Enter would otherwise submit the surrounding form and save the whole show; here it
              // takes only the slug. During composition with an input method, Enter confirms
              // characters, so it is let through untouched.
              if (event.key !== 'Enter' || event.nativeEvent.isComposing) return;
              event.preventDefault();
              void saving.save(takeWord);
            }}
          />
          <Button look="tertiary" disabled={saving.isSaving} onClick={() => void saving.save(takeWord)}>
            <Text id="buttons.save" />
          </Button>
        </div>
      ) : (
        values.slug && (
          <Button
            look="clear"
            icon="edit"
            className="show-address"
            onClick={() => {
              // Typing starts from the present slug. If it is left as it is, `isNew` is false in
              // `save` and no check is sent.
              typeWord(values.slug);
              setWord(true);
            }}
          >
            <span>
              <Text id="show_form.slug.url" /> {prefix}
              <strong>{values.slug}</strong>
            </span>
          </Button>
        )
      )}
      <Field label={<Text id="show_form.status" />}>
        {(control) => (
          <NativeSelect
            {...control}
            value={values.status}
            onChange={({ target }) => change({ status: target.value as Show['status'] })}
          >
            <option value="published">{say('show_form.status.public')}</option>
            <option value="unlisted">{say('show_form.status.unlisted')}</option>
          </NativeSelect>
        )}
      </Field>
      <Field label={<Text id="show_form.description" />}>
        {(control) => (
          <textarea
            {...control}
            className="field__input"
            rows={5}
            maxLength={4000}
            value={values.description}
            onChange={({ target }) => change({ description: target.value })}
          />
        )}
      </Field>
      <Field label={<Text id="show_form.rating" />}>
        {(control) => (
          <NativeSelect
            {...control}
            value={values.rating}
            onChange={({ target }) => change({ rating: target.value as ShowRating })}
          >
            {RATINGS.map((rating) => (
              <option key={rating} value={rating}>
                {say(`show_form.rating.${rating}`)}
              </option>
            ))}
          </NativeSelect>
        )}
      </Field>
      <Field label={<Text id="show_form.category" />}>
        {(control) => (
          <NativeSelect
            {...control}
            value={values.category ?? ''}
            onChange={({ target }) => change({ category: Number(target.value) })}
          >
            {values.category === undefined && <option value="" />}
            {offered.map(({ id, name }) => (
              <option key={id} value={id}>
                {name}
              </option>
            ))}
          </NativeSelect>
        )}
      </Field>
      {isAdmin && (
        <Checkbox
          checked={values.locked ?? false}
          onChange={({ target }) => change({ locked: target.checked })}
        >
          <Text id="show_form.locked" />
        </Checkbox>
      )}
      {show && (
        <fieldset className="stack stack--tight">
          <legend className="strong">
            <Text id="show_form.live_events_settings" />
          </legend>
          <Checkbox
            checked={values.publish_as_podcast}
            onChange={({ target }) => change({ publish_as_podcast: target.checked })}
          >
            <Text id="show_form.publish_all_my_live_events" />
          </Checkbox>
          <p className="small quiet">
            <Text id="show_form.each_live_event" />
          </p>
        </fieldset>
      )}
    </SavingForm>
  );
}
