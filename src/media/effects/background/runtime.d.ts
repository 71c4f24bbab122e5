/** The loader of the runtime's WebAssembly, which `loadLiteRt` calls. */
declare module '@litertjs/core/wasm/*.js' {
  const ModuleFactory: (module: object) => Promise<object>;
  export default ModuleFactory;
}
