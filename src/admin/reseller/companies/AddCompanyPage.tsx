/*
 * Shows a form that creates a company together with its first administrator. SavingForm hands the
 * entries to create, which turns them into plain strings for OrganizationsActions; after a save,
 * as after a cancel, the list of companies opens. The inputs are tied to create by their name
 * attributes alone, so a name has to change in both places.
 */
import { useStore } from '@/core/dispatcher';
import { RequestHelper } from '@/core/requests';
import { OrganizationsActions } from '@/session/organization';
import { Site } from '@/session/site';
import { SavingForm } from '@/ui/form/SavingForm';
import { TextField } from '@/ui/form/TextField';
import { useSaving } from '@/ui/form/useSaving';
import { PageHead } from '@/ui/frames/Page';
import { Text } from '@/ui/text';
import '../../frame/console-form.css';

const COMPANIES = '/admin/companies';

/** A new company, and whom a mail asks to take care of it. */
export function AddCompanyPage() {
  // Shared with SavingForm, which gets it as a prop.
  const saving = useSaving();
  // Read through the store for the note behind the subdomain: a domain of "site.example" shows as
  // ".site.example".
  const domain = useStore(Site, Site.getDomain);
  // An entry that is missing gives null and so an empty string, not the text "null"; " Blue Ocean
  // " becomes "Blue Ocean".
  const text = (entries: FormData, name: string) => String(entries.get(name) ?? '').trim();
  // Only the subdomain is put in lower case, "BlueOcean" to "blueocean"; names and the mail
  // address keep their case.
  const create = (entries: FormData) =>
    OrganizationsActions.create({
      name: text(entries, 'name'),
      subdomain: text(entries, 'subdomain').toLowerCase(),
      admin_name: text(entries, 'admin_name'),
      admin_email: text(entries, 'admin_email'),
    });
  return (
    <div className="console-form">
      <PageHead title={<Text id="add_organization.title" />} />
      <SavingForm
        saving={saving}
        saveText="sidebar.add_company"
        onSave={create}
        onSaved={() => RequestHelper.navigate(COMPANIES)}
        back={() => RequestHelper.navigate(COMPANIES)}
        backText="buttons.cancel"
      >
        <TextField id="name" name="name" label={<Text id="add_organization.name" />} autoComplete="off" />
        <TextField
          id="subdomain"
          name="subdomain"
          label={<Text id="add_organization.subdomain" />}
          note={`.${domain}`}
          autoComplete="off"
          autoCapitalize="none"
        />
        <TextField
          id="admin_name"
          name="admin_name"
          className="fs-exclude"
          label={<Text id="add_organization.admin_name" />}
          autoComplete="off"
        />
        <TextField
          id="admin_email"
          name="admin_email"
          className="fs-exclude"
          type="email"
          label={<Text id="add_organization.admin_email" />}
          autoComplete="off"
        />
      </SavingForm>
    </div>
  );
}
