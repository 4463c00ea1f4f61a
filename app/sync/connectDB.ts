/*
 * Switches the shared dbManager to the database named after the given authInfo.
 */
import { dbManager, getDBNameFromAuthInfo } from "../database";

export const connectDB = (authInfo: { readonly locationId?: string | null }): Promise<typeof dbManager> =>
  dbManager.useDB(getDBNameFromAuthInfo(authInfo));
