export { ButtonBarItem } from './ButtonBarItem';
export { Control } from './Control';
export { ControlArrow } from './ControlArrow';
export { ControlBar, ControlGroup } from './ControlBar';
