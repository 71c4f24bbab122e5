/*
 * Lists the features that a product can have, with a tick for each and a value where the feature
 * takes one. The stored list comes from ProductFeaturesStore, and whatever is changed is held
 * apart in edits and laid over it for display. Saving sends the touched rows and then drops the
 * edits that went with them, so the table shows the stored values again.
 */
import { pickBy } from 'es-toolkit';
import { useState } from 'react';
import { Card } from '@/ui/card/Card';
import { Checkbox } from '@/ui/form/Checkbox';
import { SavingForm } from '@/ui/form/SavingForm';
import { useSaving } from '@/ui/form/useSaving';
import { type Column, DataTable } from '@/ui/table/DataTable';
import { useWholeTable } from '@/ui/table/useServerTable';
import { Text, useMessage } from '@/ui/text';
import { type ProductFeature, ProductFeatureActions, ProductFeaturesStore } from './ProductFeatures';
import './product-features.css';

/** Offered where people type a feature's value; they may type another one. */
const USUAL: Readonly<Record<number, readonly number[]>> = {
  26: [10, 15, 20, 25, 50, 100],
  97: [360, 720, 1080, 2160],
};

/**
 * Keyed by feature_type, and holding only the fields that were changed.
 */
type Edits = Readonly<Record<number, Partial<Pick<ProductFeature, 'param' | 'product_feature_id'>>>>;

/** Everything that the service can do: ticked is what companies with this product have. */
export function ProductFeaturesEditor({ productId }: { productId: number }) {
  const say = useMessage();
  const saving = useSaving('reseller.general.update_success');
  // The rows are taken out because the table gets them with the edits applied; the rest is passed
  // on to it unchanged.
  const { data: features, ...list } = useWholeTable({
    store: ProductFeaturesStore,
    actions: { index: () => ProductFeatureActions.index({ product_id: productId }) },
  });
  // What was changed lies over what is stored, so that a new list wipes nothing that is being typed.
  const [edits, setEdits] = useState<Edits>({});
  // Rows of another product are left out. A stored param of '10' under an edit of { param: '25' }
  // is shown as '25', and a row without an edit stays as stored.
  const rows = features
    .filter(({ product_id }) => product_id === productId)
    .map((row) => ({ ...row, ...edits[row.feature_type] }));
  // Builds on the edits held at that moment, so ticking a feature and then typing its value keeps
  // both changes. Each change makes a new object for its feature, which save relies on.
  const edit = ({ feature_type }: ProductFeature, change: Edits[number]) =>
    setEdits((held) => ({ ...held, [feature_type]: { ...held[feature_type], ...change } }));
  // Here edits is what was held when saving began. If feature 26 was sent as '25' and becomes '50'
  // meanwhile, its object is a different one and stays; an untouched one is dropped. After an
  // error everything stays.
  const save = async () => {
    // Whole rows are sent, not just their changed fields.
    const touched = rows.filter(({ feature_type }) => feature_type in edits);
    const answer = await ProductFeatureActions.update(productId, { features: touched });
    // what is ticked while the service works isn't saved yet
    if (!answer.error) setEdits((now) => pickBy(now, (edit, type) => edit !== edits[Number(type)]) as Edits);
    return answer;
  };

  // Any id other than null means ticked, so ticking can fill in the product's own number until the
  // stored list brings another.
  const optionsCell: Column<ProductFeature>['Cell'] = ({ row }) => (
    <span className="line product-features__options">
      <Checkbox
        aria-label={row.name}
        checked={row.product_feature_id != null}
        onChange={({ target }) => edit(row, { product_feature_id: target.checked ? productId : null })}
      />
      {row.has_param && (
        <input
          className="field__input product-features__value"
          aria-label={say('product_features.value', { name: row.name })}
          list={`feature_options_${row.feature_type}`}
          value={row.param}
          onChange={({ target }) => edit(row, { param: target.value })}
        />
      )}
    </span>
  );
  const columns: Column<ProductFeature>[] = [
    {
      id: 'feature_type',
      Header: say('product_features.headers.feature_type'),
      place: 'detail',
      filterable: false,
    },
    { id: 'name', Header: say('product_features.headers.feature_name'), place: 'lead' },
    {
      id: 'product_feature_id',
      Header: say('product_features.headers.feature_value'),
      place: 'end',
      filterable: false,
      sortable: false,
      Cell: optionsCell,
    },
  ];
  // Each input names its list by feature_type, such as feature_options_26. A feature without an
  // entry in USUAL simply gets no suggestions.
  return (
    <Card title={<Text id="product_features.title" />}>
      {Object.entries(USUAL).map(([type, values]) => (
        <datalist key={type} id={`feature_options_${type}`}>
          {values.map((value) => (
            <option key={value} value={value} />
          ))}
        </datalist>
      ))}
      <DataTable
        {...list}
        filterable
        className="table--few"
        aria-label={say('product_features.title')}
        columns={columns}
        data={rows}
        defaultSorted={BY_TYPE}
        showPagination={false}
      />
      {rows.length > 0 && (
        <div className="product-features__save">
          <SavingForm saving={saving} onSave={save}>
            {null}
          </SavingForm>
        </div>
      )}
    </Card>
  );
}

/**
 * Kept outside the component so that each render passes the same array. It may stand below because
 * it is read only on rendering, when the module has been run through.
 */
const BY_TYPE = [{ id: 'feature_type', desc: false }];
