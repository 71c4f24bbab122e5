/*
 * Offers an administrator the choice of giving the company a logo, an icon and two colours, or of
 * moving on. The fields stay hidden until the customize button is pressed. Pictures and colours
 * are saved separately, each with its own saving state, and one alert shows the notices of both.
 * Only the colours wait for the main button, which goes on once they are saved.
 */
import { useState } from 'react';
import { useStore } from '@/core/dispatcher';
import { Organization } from '@/session/organization';
import { INK, themeOf } from '@/session/organization/companyLook';
import { Site } from '@/session/site';
import { Alert } from '@/ui/alert/Alert';
import { Button } from '@/ui/button/Button';
import { LoadingButton } from '@/ui/button/LoadingButton';
import { ColorField } from '@/ui/form/ColorField';
import { FormError } from '@/ui/form/FormError';
import { useSaving } from '@/ui/form/useSaving';
import { Icon } from '@/ui/icon/Icon';
import { ModalBody, ModalFooter, ModalHeader, ModalTitle } from '@/ui/modal';
import { Text } from '@/ui/text';
import { CompanyPicture } from '../design/CompanyPicture';
import { changeCompany } from '../settings/changeCompany';

/**
 * isLast changes only the wording of the main button, "done" instead of "next"; where onNext leads
 * is up to the wizard.
 */
type Props = { company: number; onNext: () => void; isLast: boolean };

/** Gives the company its own logo and colours, for whoever wants to do that now. */
export function SetupDesignStep({ company, onNext, isLast }: Props) {
  // While this is false the main button sends nothing.
  const [isOpen, setOpen] = useState(false);
  // Whoever is invited to look after a company that has its colours already is led through this too.
  const [primary, setPrimary] = useState(() => Organization.get('primary_color') ?? null);
  // Read once, when the step appears, so later changes in the store don't overwrite a choice. Null
  // stands for no colour of its own, and the field then falls back on its defaultColor.
  const [accent, setAccent] = useState(() => Organization.get('accent_color') ?? null);
  const pictures = useSaving('design.changes_successfully_saved');
  const colors = useSaving();
  // Read through useStore, unlike the colours, so that a newly stored picture shows up while the
  // step is open.
  const [logo, icon] = useStore(Organization, () => [Organization.getLogo(), Organization.getIcon()]);
  const theme = themeOf(useStore(Site, () => Site.get('theme_id')));
  // Closed, it goes straight on. Open, it sends both colours, for instance '#225588' and null,
  // even if neither was touched, which is why they have to start from the stored values. If save
  // answers with something falsy, the step stays.
  const goOn = async () => {
    const save = () => changeCompany(company, { primary_color: primary, accent_color: accent });
    if (!isOpen || (await colors.save(save))) onNext();
  };
  // A notice about the colours hides one about the pictures.
  const notice = colors.notice ?? pictures.notice;
  // Both are cleared, or closing the first would bring up the one hidden behind it.
  const closeNotice = () => {
    colors.setNotice(undefined);
    pictures.setNotice(undefined);
  };
  // Skip calls onNext directly and so drops unsaved colours. The main button is disabled while a
  // picture is being saved, so that nobody moves on with it halfway.
  return (
    <>
      <ModalHeader>
        <ModalTitle>
          <Text id="set_up.design.title" />
        </ModalTitle>
      </ModalHeader>
      <ModalBody className="stack">
        <p>
          <Text id="set_up.design.description" />
        </p>
        <Alert
          open={notice !== undefined}
          type={notice?.type ?? 'error'}
          message={notice && <FormError error={notice.content} />}
          closable
          onClosed={closeNotice}
        />
        {isOpen ? (
          <>
            <div className="pair">
              <CompanyPicture
                kind="logo"
                company={company}
                saving={pictures}
                picture={logo}
                label="set_up.design.company_logo"
              />
              <CompanyPicture
                kind="icon"
                company={company}
                saving={pictures}
                picture={icon}
                label="set_up.design.company_icon"
              />
            </div>
            <div className="pair">
              <ColorField
                id="primarySketchPicker"
                label={<Text id="design.primary_color" />}
                color={primary}
                defaultColor={INK}
                onColorChange={({ color }) => setPrimary(color)}
                onResetColorClick={() => setPrimary(null)}
              />
              <ColorField
                id="accentSketchPicker"
                label={<Text id="design.accent_color" />}
                color={accent}
                defaultColor={theme.color}
                onColorChange={({ color }) => setAccent(color)}
                onResetColorClick={() => setAccent(null)}
              />
            </div>
          </>
        ) : (
          <p className="introduction__offer">
            <Icon name="picture" />
            <Button id="showFormButton" look="tertiary" onClick={() => setOpen(true)}>
              <Text id="set_up.design.button.customize" />
            </Button>
          </p>
        )}
      </ModalBody>
      <ModalFooter>
        <Button id="skip-button" look="tertiary" onClick={onNext}>
          <Text id="buttons.skip" />
        </Button>
        <LoadingButton
          type="button"
          text={<Text id={isLast ? 'buttons.done' : 'buttons.next'} />}
          loading={colors.isSaving}
          disabled={pictures.isSaving}
          onClick={() => void goOn()}
        />
      </ModalFooter>
    </>
  );
}
