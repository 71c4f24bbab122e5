import { IMAGE_UPLOAD_TYPES } from '@/core/constants';
import type { MessageId } from '@/locales';
import { DropZone } from '@/ui/drop/DropZone';
import type { Saving } from '@/ui/form/useSaving';
import { Text } from '@/ui/text';
import { changeCompany, uploadCompanyPicture } from '../settings/changeCompany';

const REMOVED = {
  logo: { image_logo: null, image_logo_2x: null },
  icon: { image_icon: null, image_icon_2x: null },
} as const;

type Props = {
  kind: 'logo' | 'icon';
  company: number;
  saving: Saving;
  /** The one that is in use now; none while the company has none of its own. */
  picture: string | undefined;
  label: MessageId;
};

/** A company's logo or icon. It is in use as soon as it is here. */
export function CompanyPicture({ kind, company, saving, picture, label }: Props) {
  return (
    <div className="field">
      <span className="field__label">
        <Text id={label} />
      </span>
      <DropZone
        id={`upload-${kind}`}
        className="design__drop"
        title={<Text id={kind === 'logo' ? 'design.logo.drop_logo' : 'design.icon.drop_icon'} />}
        note={<Text id={`design.${kind}.file_requirements`} />}
        accept={IMAGE_UPLOAD_TYPES.join()}
        multiple
        preview={picture}
        loading={saving.isSaving}
        onDrop={(files) => void saving.save(() => uploadCompanyPicture(company, kind, files.at(-1)!))}
        onRefuse={() => saving.setNotice({ content: 'design.file.type_of_file_is_not_supported' })}
        onDelete={() => void saving.save(() => changeCompany(company, REMOVED[kind]))}
      />
    </div>
  );
}
