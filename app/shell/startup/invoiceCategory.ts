/*
 * Copies the id and name of the company's invoice category from the local database to the shared
 * context and the store.
 */
import { setContextInfo } from "../../core/context";
import { dispatchAction } from "../../core/store/bridge";
import { dbManager } from "../../database";
import { setInvoiceItemTypeCategoryInfo } from "../../state/auth/deviceAuth";

const query = `SELECT iitc.* FROM InvoiceItemTypeCategory iitc
  INNER JOIN InvoiceItemTypeCategoryHasCompany iitchc ON iitc.id = iitchc.invoiceItemTypeCategoryId`;

/** Reads the category for the company's invoices. Most companies have none. */
export const hydrateInvoiceItemTypeCategoryInfo = async (): Promise<void> => {
  const [row] = await dbManager.runReadQuery(query);
  // Without a row, the context and the store keep what they had.
  if (!row) return;
  const info = {
    invoiceItemTypeCategoryId: row.id as string,
    invoiceItemTypeCategoryName: row.name as string | null,
  };
  setContextInfo(info);
  await dispatchAction(setInvoiceItemTypeCategoryInfo(info));
};
