import { useEffect, useState } from "react";
import { graphql } from "react-relay";
import { Button, EmptyState } from "../../../components";
import { t } from "../../../core/translator";
import {
  type Query,
  RecordPage,
  UNAUTHORIZED,
  useLatestAnswer,
  useLiveQuery,
  useQuery,
} from "../../../graphql/client";
import { useListInstanceEnvironment } from "../../../graphql/client/useListInstanceEnvironment";
import { executeGraphQL } from "../../../graphql/execution/executeGraphQL";
import { closeList } from "../../../items/navigation/openList";
import { useHistory } from "../../../router";
import { ListDisplayPlaceholder } from "../../components/ListDisplayPlaceholder";
import { ListInstanceNotFound } from "../../components/ListInstanceNotFound";
import { useContentLanguages } from "../../components/useContentLanguages";
import type {
  ListDisplayQueryWrapperQuery,
  ListDisplayQueryWrapperQuery$data,
} from "./__generated__/ListDisplayQueryWrapperQuery.graphql";
import { ListDisplayContainer } from "./ListDisplayContainer";

const query = graphql`
  query ListDisplayQueryWrapperQuery($instanceId: ID!, $languageCodes: [String!]) {
    listInstance(id: $instanceId) {
      id
      ...ListDisplayContainer_listInstance
    }
  }
`;

/**
 * Runs the query for no list, only to have it compiled: that takes a good part of the time until the first list opens.
 */
export const prepareQuery = (): Promise<unknown> => executeGraphQL(query, { instanceId: "" });

/** Rows that a list on the server is made of. For one on the device they are known. */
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

/** Reads an open list and follows what other devices change in it. */
export const ListDisplayQueryWrapper = ({ listInstanceId }: Props) => {
  const environment = useListInstanceEnvironment(listInstanceId);
  const variables = { instanceId: listInstanceId, languageCodes: useContentLanguages() };
  const result = useLiveQuery<ListDisplayQueryWrapperQuery>(query, variables, {
    online: environment === "online",
    tables: TABLES,
  });
  return <OpenList result={result} environment={environment} />;
};

/** Reads a list of the history once, without following it. */
export const ReviewModeListDisplayQueryWrapper = ({ listInstanceId }: Props) => {
  const environment = useListInstanceEnvironment(listInstanceId);
  // No mode, since reports also lead to lists of other locations.
  const variables = { instanceId: listInstanceId, languageCodes: useContentLanguages(), mode: null };
  const result = useQuery<ListDisplayQueryWrapperQuery>(query, variables, {
    online: environment === "online",
  });
  return <OpenList result={result} environment={environment} />;
};

interface OpenListProps {
  readonly result: Query<ListDisplayQueryWrapperQuery$data>;
  readonly environment: ReturnType<typeof useListInstanceEnvironment>;
}

const OpenList = ({ result, environment }: OpenListProps) => {
  const history = useHistory();
  const close = () => closeList(history);
  const isOnServer = environment === "online";
  const isRefused = result.error === UNAUTHORIZED;
  useEffect(() => {
    if (isRefused) closeList(history);
  }, [isRefused, history]);

  // Keeps the list mounted while it is read for another person: a signature may be half drawn on it.
  const listInstance = useLatestAnswer(result)?.listInstance;
  const [wasOpen, setWasOpen] = useState(false);
  if (listInstance && !wasOpen) setWasOpen(true);
  if (!listInstance && (environment === undefined || isRefused)) return <ListDisplayPlaceholder />;
  return (
    <RecordPage
      title={t("Lists")}
      parent={close}
      isBesideColumn
      isOnServer={isOnServer}
      query={result}
      data={listInstance}
      loading={<ListDisplayPlaceholder />}
      empty={wasOpen ? <ListHasGone onLeave={close} /> : <ListInstanceNotFound />}
      failed={t("The list could not be read")}
      offline={t("This list is not on this device. It opens when there is a connection.")}
    >
      {(list) => <ListDisplayContainer listInstance={list} isOnServer={isOnServer} />}
    </RecordPage>
  );
};

/** Shown when the open list was removed from the database. */
const ListHasGone = ({ onLeave }: { readonly onLeave: () => void }) => (
  <EmptyState
    icon="clipboard-text-outline"
    header={t("This list is no longer there")}
    caption={t("It was deleted or replaced by another one.")}
  >
    <Button onPress={onLeave}>{t("Back to the lists")}</Button>
  </EmptyState>
);
