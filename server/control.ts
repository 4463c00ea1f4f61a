import { quoteName } from "../app/database/sql";
import { syncedTables } from "./data/tables";
import type { FaultRule } from "./faults";
import { Refusal, type Routes } from "./http/call";
import type { Services } from "./services";

/** For tests that run the server as a process of its own. Nobody is asked for credentials here. */
export const controlRoutes = ({ registry, faults, database }: Services): Routes => ({
  "POST /control/faults": ({ body }) => {
    faults.add(body as unknown as FaultRule);
    return { body: {} };
  },

  "DELETE /control/faults": () => {
    faults.clear();
    return { body: {} };
  },

  /** All rows of a table, of the first location unless "?location=" names another. */
  "GET /control/rows/*": ({ parameter, query }) => {
    const table = syncedTables.get(parameter);
    const location = query.get("location") ?? registry.locations()[0]?.id;
    if (!table || !location) throw new Refusal(404, "No such table");
    return { body: database(location).query(`SELECT * FROM ${quoteName(table.name)} ORDER BY rowid`) };
  },
});
