import { useEffect, useState } from "react";
import { useSelector } from "react-redux";
import { graphql } from "react-relay";
import { EmptyState, ErrorState } from "../../../components";
import { getId } from "../../../core/globalId";
import { selectCurrentLanguages } from "../../../core/i18n";
import { logLists } from "../../../core/logging";
import { t } from "../../../core/translator";
import { dbManager } from "../../../database";
import { UNAUTHORIZED, useLiveQuery } from "../../../graphql/client";
import { useHistory } from "../../../shell/router";
import { closeList } from "../../routes";
import type { ListDisplayQueryWrapperQuery } from "./__generated__/ListDisplayQueryWrapperQuery.graphql";
import { ListDisplay } from "./ListDisplay";
import { ListDisplayPlaceholder } from "./ListDisplayPlaceholder";

const query = graphql`
  query ListDisplayQueryWrapperQuery($instanceId: ID!, $languageCodes: [String!], $mode: ModeInput) {
    listInstance(id: $instanceId, mode: $mode) {
      id
      ...ListDisplay_listInstance
    }
  }
`;

const TABLES = ["ItemResult", "ItemTemplate", "ItemAssignment", "ListInstance", "ListTemplate"];

/** Lists that are not on the device are read from the server. Undefined until that is known. */
const useIsStored = (listInstanceId: string): boolean | undefined => {
  const [isStored, setIsStored] = useState<boolean>();
  useEffect(() => {
    let isCurrent = true;
    void dbManager.connections.read
      .getRepository("ListInstance")
      .exists({ id: getId(listInstanceId) ?? "" })
      .catch((error: unknown) => {
        logLists.error("LIST_LOOKUP_FAILED", error);
        return true;
      })
      .then((exists) => isCurrent && setIsStored(exists));
    return () => void (isCurrent = false);
  }, [listInstanceId]);
  return isStored;
};

/** The screen of one list, from its id to its items. */
export const ListDisplayQueryWrapper = ({ listInstanceId }: { readonly listInstanceId: string }) => {
  const history = useHistory();
  const isStored = useIsStored(listInstanceId);
  const languageCodes = useSelector(selectCurrentLanguages).slice(0, 1);
  const isOnline = isStored === false;
  const { data, loading, error, offline, retry } = useLiveQuery<ListDisplayQueryWrapperQuery>(
    query,
    { instanceId: listInstanceId, languageCodes },
    TABLES,
    { online: isOnline },
  );

  const isRefused = error === UNAUTHORIZED;
  useEffect(() => {
    if (isRefused) closeList(history);
  }, [isRefused, history]);

  const listInstance = data?.listInstance;
  if (listInstance) return <ListDisplay listInstance={listInstance} isOnServer={isOnline} />;
  if (loading || isStored === undefined || isRefused) return <ListDisplayPlaceholder />;
  if (offline)
    return (
      <ErrorState
        header={t("No connection")}
        caption={t("This list is not on this device. It opens when there is a connection.")}
        onRetry={retry}
      />
    );
  if (error) return <ErrorState header={t("The list could not be read")} onRetry={retry} />;
  return <EmptyState icon="clipboard-text-outline" header={t("Sorry, record not found.")} />;
};
