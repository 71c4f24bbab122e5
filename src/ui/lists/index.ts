export * as ListUtils from './listOperations';
