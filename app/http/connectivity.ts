import { NETWORK_STATUS } from "../core/constants";

/** For what moves tokens and files: only a connection whose kind is known counts. */
export const isOnline = (status: string | null | undefined): boolean =>
  status === NETWORK_STATUS.WIFI || status === NETWORK_STATUS.CELLULAR;
