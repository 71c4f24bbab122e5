export { Tab, type TabProps } from './Tab';
export { Tabs } from './Tabs';
