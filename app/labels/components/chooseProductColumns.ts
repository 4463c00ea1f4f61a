/*
 * Reads the keys of all product variables from the database and offers them in a drawer where
 * several can be chosen.
 */
import { openOrTell } from "../../components/openOrTell";
import type { ShowPortalAsync } from "../../components/portal/host";
import { MultiSelectDrawer } from "../../components/SelectDrawer/MultiSelectDrawer";
import { t } from "../../core/translator";
import { dbManager } from "../../database";

/** Lets people choose which variables of products a table shows. */
export const chooseProductColumns = (
  show: ShowPortalAsync,
  selected: readonly string[],
  onChosen: (keys: readonly string[]) => void,
): Promise<void> =>
  openOrTell(async () => {
    const known = await dbManager.connections.read.getRepository("ProductVariable").getAllKeys();
    const { data } = await show(MultiSelectDrawer<{ readonly key: string }>, {
      title: t("Columns"),
      items: known.map((key) => ({ key })),
      // The key serves both as identity and as text, so `selected` and the result are plain keys.
      idExtractor: ({ key }) => key,
      labelExtractor: ({ key }) => key,
      selected,
    });
    // Without data the columns stay as they are. An empty list is truthy, so choosing no column at
    // all is still passed on.
    if (data) onChosen(data);
  });
