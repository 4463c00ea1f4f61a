import { NETWORK_STATUS } from "../core/constants";

/** Whether the connection is good enough for tokens and files: its kind has to be known. */
export const isOnline = (status: string | null | undefined): boolean =>
  status === NETWORK_STATUS.WIFI || status === NETWORK_STATUS.CELLULAR;
