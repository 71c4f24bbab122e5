export { PromptLocaleActions, PromptLocaleStore } from './PromptLocaleStore';
