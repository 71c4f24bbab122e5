export { List } from './List';
export { ListItem } from './ListItem';
export { Row } from './Row';
