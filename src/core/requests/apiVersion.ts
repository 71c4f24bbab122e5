import { page } from '@/core/platform';
import { currentAddress } from './currentAddress';

const LATEST = 2;

/** The generation of the service's requests; a tester can ask for another one in the address. */
export const API_VERSION: number =
  Number.parseInt(currentAddress(page).searchParams.get('api_version') ?? '', 10) || LATEST;
