/*
 * Shows the present answer to an item followed by its earlier ones. The start of the path tells
 * whether the work order is closed, and that decides where the record is read from and which
 * column the way back leads to. The record that comes back is split into the item as it stands and
 * its history, and both are turned into entries for the shared history display.
 */
import { graphql } from "react-relay";
import { t } from "../../../core/translator";
import { RecordPage, useLiveQuery } from "../../../graphql/client";
import { WORK_ORDER_HISTORY, WORK_ORDER_INSTANCES, withId } from "../../../items/navigation/paths";
import { getEarlierAnswers } from "../../../lists/components/itemAudits/earlierAnswers";
import { ItemAuditDisplay } from "../../../lists/components/itemAudits/ItemAuditDisplay";
import { useContentLanguages } from "../../../lists/components/useContentLanguages";
import { useHistory, useLocation, useParams } from "../../../router";
import { toItemResult } from "../../components/propertyItem";
import type { WorkOrderPropertyHistoryQuery } from "./__generated__/WorkOrderPropertyHistoryQuery.graphql";

/**
 * The aliases rename the history's fields from property to result, the names that the code shared
 * with list items reads. The item itself needs none here, since toItemResult converts it.
 */
const query = graphql`
  query WorkOrderPropertyHistoryQuery($itemId: ID!, $languageCodes: [String!]) {
    workOrderInstanceProperty(id: $itemId) {
      ...propertyItem_property @relay(mask: false)
      instance {
        id
        completionTimestamp
      }
      instancePropertyHistory {
        id
        completionTimestamp
        createTimestamp
        isMarkedNA
        resultDouble: propertyDouble
        resultText: propertyText
        resultPerson: propertyPerson {
          id
          firstName
          lastName
        }
        resultItemOption: propertyItemOption {
          id
        }
        resultItemOptions: propertyItemOptions {
          id
        }
        resultAssets: propertyAssets {
          id
          name
        }
        resultCompanyFiles: propertyCompanyFiles {
          id
          fileURI
          thumbnail {
            id
            fileURI
          }
        }
        person {
          id
          firstName
          lastName
        }
        auditPerson {
          id
          firstName
          lastName
        }
        auditComment
      }
    }
  }
`;

/** The earlier answers to the item in the path. Those of closed work orders come from the server. */
export const WorkOrderPropertyHistory = () => {
  const { itemId = "" } = useParams<"itemId">();
  const history = useHistory();
  // Taken from the path and not from the record, because it has to be known before the query runs:
  // it chooses the query's options.
  const isClosed = useLocation().pathname.startsWith(WORK_ORDER_HISTORY);
  const column = isClosed ? WORK_ORDER_HISTORY : WORK_ORDER_INSTANCES;
  const result = useLiveQuery<WorkOrderPropertyHistoryQuery>(
    query,
    { itemId, languageCodes: useContentLanguages() },
    isClosed ? { online: true, tables: ["File"] } : {},
  );
  const property = result.data?.workOrderInstanceProperty;
  // Undefined until the record is read, and also when none is found.
  const order = property?.instance;
  const goBack = () => {
    // Back from the work order leads to the column, also when the application was started on this page.
    history.goUp(column);
    // Has to come after the step up, so that the work order lies right above its column in the
    // history. Without a record there is no id to open, and the way back ends at the column.
    if (order) history.push(withId(column, order.id));
  };
  return (
    <RecordPage
      title={t("Work Orders")}
      parent={goBack}
      isOnServer={isClosed}
      query={result}
      data={property}
      empty={t("Sorry, record not found.")}
      failed={t("The earlier answers could not be read")}
    >
      {({ instancePropertyHistory, ...present }) => {
        // The rest of the record without its history is the present answer. It goes first in the
        // entries, before the earlier ones.
        const answer = toItemResult(present);
        const earlier = getEarlierAnswers(answer, instancePropertyHistory, order?.completionTimestamp);
        // No answer of a work order calls for a list.
        return (
          <ItemAuditDisplay
            isOfWorkOrder
            entries={[{ answer }, ...earlier]}
            goBack={goBack}
            goToListInstance={() => {}}
          />
        );
      }}
    </RecordPage>
  );
};
