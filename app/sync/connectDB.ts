import { dbManager, getDBNameFromAuthInfo } from "../database";

/** Opens the database of the location. */
export const connectDB = (authInfo: { readonly locationId?: string | null }): Promise<typeof dbManager> =>
  dbManager.useDB(getDBNameFromAuthInfo(authInfo));
