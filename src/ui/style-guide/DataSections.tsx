/*
 * Renders Fields when `only` is 'fields', and Tables for any other value, undefined included.
 */
import { Fields } from './Fields';
import { Tables } from './Tables';
export const DataSections = ({ only }: { only?: string }) => (only === 'fields' ? <Fields /> : <Tables />);
