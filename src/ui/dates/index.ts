export { DateField, type DateFieldProps } from './DateField';
export { TimeField } from './TimeField';
