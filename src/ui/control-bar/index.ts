export { ButtonBarItem } from './ButtonBarItem';
export { ControlArrow } from './ControlArrow';
export { ControlBar, ControlGroup } from './ControlBar';
