import { useEffect } from "react";
import { graphql } from "react-relay";
import { EmptyState, ErrorState } from "../../../components";
import { AppBar } from "../../../components/AppBar";
import { useDimensions } from "../../../components/theme";
import { t } from "../../../core/translator";
import { type Query, UNAUTHORIZED, useLiveQuery, useQuery } from "../../../graphql/client";
import { useListInstanceEnvironment } from "../../../graphql/client/useListInstanceEnvironment";
import { executeGraphQL } from "../../../graphql/execution/executeGraphQL";
import { closeList } from "../../../items/navigation/openList";
import { useHistory } from "../../../router";
import { useContentLanguages } from "../../components/useContentLanguages";
import type {
  ListDisplayQueryWrapperQuery,
  ListDisplayQueryWrapperQuery$data,
} from "./__generated__/ListDisplayQueryWrapperQuery.graphql";
import { ListDisplayContainer } from "./ListDisplayContainer";
import { ListDisplayPlaceholder } from "./ListDisplayPlaceholder";

const query = graphql`
  query ListDisplayQueryWrapperQuery($instanceId: ID!, $languageCodes: [String!], $mode: ModeInput) {
    listInstance(id: $instanceId, mode: $mode) {
      id
      ...ListDisplayContainer_listInstance
    }
  }
`;

/** Reads a list that is not there. Compiling the query takes a good part of the time until the first list is open. */
export const prepareQuery = (): Promise<unknown> => executeGraphQL(query, { instanceId: "" });

/** Of a list that only the server has. */
const TABLES = [
  "File",
  "ItemResult",
  "ItemTemplate",
  "ItemAssignment",
  "ListInstance",
  "ListTemplate",
  "Note",
  "NoteAction",
  "NoteReader",
  "SensorZoneInstanceReading",
];

interface Props {
  readonly listInstanceId: string;
}

/** The screen of one list, from its id to its items. It follows what other devices change. */
export const ListDisplayQueryWrapper = ({ listInstanceId }: Props) => {
  const environment = useListInstanceEnvironment(listInstanceId);
  const variables = { instanceId: listInstanceId, languageCodes: useContentLanguages() };
  const result = useLiveQuery<ListDisplayQueryWrapperQuery>(query, variables, {
    online: environment === "online",
    tables: TABLES,
  });
  return <OpenList result={result} environment={environment} />;
};

/** The same list in the history, as it was when it was opened. */
export const ReviewModeListDisplayQueryWrapper = ({ listInstanceId }: Props) => {
  const environment = useListInstanceEnvironment(listInstanceId);
  const variables = { instanceId: listInstanceId, languageCodes: useContentLanguages() };
  const result = useQuery<ListDisplayQueryWrapperQuery>(query, variables, {
    online: environment === "online",
  });
  return <OpenList result={result} environment={environment} />;
};

interface OpenListProps {
  readonly result: Query<ListDisplayQueryWrapperQuery$data>;
  readonly environment: ReturnType<typeof useListInstanceEnvironment>;
}

const OpenList = ({ result: { data, loading, error, offline, retry }, environment }: OpenListProps) => {
  const history = useHistory();
  // Elsewhere the lists stand beside it.
  const { isMobile } = useDimensions();
  const isRefused = error === UNAUTHORIZED;
  useEffect(() => {
    if (isRefused) closeList(history);
  }, [isRefused, history]);

  const listInstance = data?.listInstance;
  if (listInstance)
    return <ListDisplayContainer listInstance={listInstance} isOnServer={environment === "online"} />;
  if (loading || environment === undefined || isRefused) return <ListDisplayPlaceholder />;
  const getReason = () => {
    if (offline)
      return (
        <ErrorState
          header={t("No connection")}
          caption={t("This list is not on this device. It opens when there is a connection.")}
          onRetry={retry}
        />
      );
    if (error) return <ErrorState header={t("The list could not be read")} onRetry={retry} />;
    return <ListInstanceNotFound />;
  };
  return (
    <>
      {isMobile && <AppBar title={t("Lists")} onBackButtonPressed={() => closeList(history)} />}
      {getReason()}
    </>
  );
};

export const ListInstanceNotFound = () => (
  <EmptyState icon="clipboard-text-outline" header={t("Sorry, record not found.")} />
);
