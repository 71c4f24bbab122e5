export { Popover, type PopoverProps } from './Popover';
export { PopoverAnchor } from './PopoverAnchor';
export { PopoverBody, PopoverFooter, PopoverHeader } from './PopoverParts';
