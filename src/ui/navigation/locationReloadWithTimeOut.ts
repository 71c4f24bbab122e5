export const locationReloadWithTimeOut = (milliseconds: number): void => {
  setTimeout(() => location.reload(), milliseconds);
};
