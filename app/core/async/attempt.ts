import { onError } from "../logging";

/** For work whose failure is noted and stops nothing else. Says whether it went well. */
export const attempt = async (name: string, work: () => Promise<unknown>): Promise<boolean> => {
  try {
    await work();
    return true;
  } catch (error) {
    onError(name, error);
    return false;
  }
};
