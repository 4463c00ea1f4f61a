import { graphql } from "relay-runtime";
import { attempt } from "../../core/async/attempt";
import { getId } from "../../core/globalId";
import { dbManager, getDirtyRecordQuery } from "../../database";
import { emitNewDirtyRecord } from "../../database/localChanges";
import { localEnvironment } from "../../graphql/client/environments";
import { fetchQueryData } from "../../graphql/client/fetchQueryData";
import type { onHandQuery } from "./__generated__/onHandQuery.graphql";
import type { PrintLabel } from "./PrintObject";

const ON_HAND = graphql`
  query onHandQuery($id: ID!) {
    label(id: $id) {
      id
      unitsOnHand
    }
  }
`;

/**
 * Counts food whose labels a printer has. Adds to what is stored by now, since somebody may have counted meanwhile; what
 * nobody has counted stays uncounted.
 */
export const addOnHand = (labels: readonly Pick<PrintLabel, "id">[], copies = 1): Promise<boolean> =>
  attempt("PREP_ON_HAND_NOT_SAVED", async () => {
    const counts = dbManager.connections.write.getRepository("DateCodeOnHand");
    for (const { id } of labels) {
      const dateCodeId = getId(id) ?? "";
      counts.append([
        [
          "UPDATE DateCodeOnHand SET unitsOnHand = unitsOnHand + ? WHERE dateCodeId = ?",
          [copies, dateCodeId],
        ],
        getDirtyRecordQuery("DateCodeOnHand", dateCodeId),
      ]);
    }
    await counts.save();
    emitNewDirtyRecord();
    // Screens show it at once, or people would print and prep this food again.
    await Promise.all(labels.map(({ id }) => fetchQueryData<onHandQuery>(localEnvironment, ON_HAND, { id })));
  });
