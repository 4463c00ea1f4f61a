import { graphql, useFragment } from "react-relay";
import { t } from "../../../core/translator";
import { RecordPage, useLiveQuery, useQuery } from "../../../graphql/client";
import { itemResultFragment, type ItemResultKey } from "../../../items/components/records/itemResultRecord";
import { useListInstanceRecord } from "../../../items/components/records/listInstanceRecord";
import { closeItemAudit, openListOfAnswer } from "../../../items/navigation/openList";
import { useHistory, useParams } from "../../../router";
import { useContentLanguages } from "../useContentLanguages";
import type { ItemAuditQuery, ItemAuditQuery$data } from "./__generated__/ItemAuditQuery.graphql";
import { getEarlierAnswers } from "./earlierAnswers";
import { type AuditEntry, ItemAuditDisplay } from "./ItemAuditDisplay";

const query = graphql`
  query ItemAuditQuery($itemResultId: ID!, $languageCodes: [String!]) {
    itemResult(id: $itemResultId) {
      id
      ...itemResultRecord
      listInstance {
        id
        ...listInstanceRecord
      }
      correctiveActions {
        id
        createTimestamp
        completionTimestamp
        ruleAction {
          id
          isRequired
        }
      }
      itemAudits {
        id
        completionTimestamp
        createTimestamp
        isMarkedNA
        resultDouble
        resultText
        resultPerson {
          id
          firstName
          lastName
        }
        resultItemOption {
          id
        }
        resultItemOptions {
          id
        }
        resultAssets {
          id
          name
        }
        resultCompanyFile {
          id
          fileURI
          thumbnail {
            id
            fileURI
          }
        }
        resultCompanyFiles {
          id
          fileURI
          thumbnail {
            id
            fileURI
          }
        }
        peripheral {
          id
          type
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

/** All answers that an item has had. They come from the server when the list is no longer on the device. */
export const ItemAuditQueryWrapper = () => {
  const { itemId = "" } = useParams<"itemId">();
  const variables = { itemResultId: itemId, languageCodes: useContentLanguages() };
  const local = useLiveQuery<ItemAuditQuery>(query, variables);
  const isElsewhere = local.data !== null && !local.data.itemResult;
  const remote = useQuery<ItemAuditQuery>(query, variables, { online: true, skip: !isElsewhere });
  const result = isElsewhere ? remote : local;
  const itemResult = result.data?.itemResult;
  const history = useHistory();
  const goBack = () => closeItemAudit(history, itemResult?.listInstance?.id);
  return (
    <RecordPage
      title={t("Lists")}
      parent={goBack}
      isOnServer={isElsewhere}
      query={result}
      data={itemResult}
      empty={t("Sorry, record not found.")}
      failed={t("The earlier answers could not be read")}
    >
      {(found) => <ItemAudits itemResult={found} goBack={goBack} />}
    </RecordPage>
  );
};

interface Props {
  readonly itemResult: NonNullable<ItemAuditQuery$data["itemResult"]>;
  readonly goBack: () => void;
}

type CorrectiveAction = NonNullable<Props["itemResult"]["correctiveActions"]>[number];

const ItemAudits = ({ itemResult, goBack }: Props) => {
  const history = useHistory();
  const answer = useFragment<ItemResultKey>(itemResultFragment, itemResult);
  const listInstance = useListInstanceRecord(itemResult.listInstance);
  const earlier = getEarlierAnswers(answer, itemResult.itemAudits, listInstance?.completionTimestamp);
  // A corrective action stays with the answer that called for it, also after that answer was changed.
  const findAnswerTo = ({ createTimestamp }: CorrectiveAction): number =>
    1 +
    earlier.findLastIndex(
      ({ change, isLate }) => !isLate && (change?.timestamp ?? 0) > (createTimestamp ?? Infinity),
    );
  const entries = [{ answer: { ...answer, auditCount: 0 } }, ...earlier].map((entry, index): AuditEntry => {
    const action = itemResult.correctiveActions?.findLast((raised) => findAnswerTo(raised) === index);
    return action
      ? {
          ...entry,
          correctiveAction: {
            id: action.id,
            isRequired: Boolean(action.ruleAction?.isRequired),
            isComplete: Boolean(action.completionTimestamp),
          },
        }
      : entry;
  });
  return (
    <ItemAuditDisplay
      entries={entries}
      listInstance={listInstance ?? undefined}
      goBack={goBack}
      goToListInstance={(id) => openListOfAnswer(history, id, listInstance?.id)}
    />
  );
};
