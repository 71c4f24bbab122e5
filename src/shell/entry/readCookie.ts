/** What another page of the site has kept under this name; empty when there is nothing readable. */
export function readCookie(name: string, cookies = document.cookie): string {
  const pair = cookies.split('; ').find((entry) => entry.startsWith(`${name}=`));
  try {
    return decodeURIComponent(pair?.slice(name.length + 1) ?? '');
  } catch {
    return '';
  }
}
