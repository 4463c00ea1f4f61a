import {
  type ReactElement,
  useContext,
  useEffect,
  useEffectEvent,
  useInsertionEffect,
  useMemo,
  useSyncExternalStore,
} from "react";
import { getRequest, type GraphQLTaggedNode, type OperationType } from "relay-runtime";
import { Loader } from "../../components";
import { useStable } from "../../components/useStable";
import { t } from "../../core/translator";
import { isUnanswered } from "../../http/isUnanswered";
import { EnvironmentContext } from "./EnvironmentContext";
import { nameEnvironment } from "./environments";
import { useOwner } from "./owner";
import { createPages, type PageInfo } from "./pages";
import { QueryState } from "./QueryState";
import { SyncSubscriptionRegistry } from "./SyncSubscriptionRegistry";
import { useNextTry } from "./useNextTry";
import { type GivenVariables, type Query, type QueryOptions, useQuery, withCurrentMode } from "./useQuery";

/** Records on a page. */
const DEFAULT_LOAD = 20;

interface PagesOptions extends QueryOptions {
  readonly pageSize?: number;
  /** All pages are read again when synchronisation brings changed rows of these tables. */
  readonly tables?: readonly string[];
}

interface Pages<Data> extends Query<Data> {
  /** All pages read so far, the first one included. */
  readonly pages: readonly Data[];
  /** Call this when the end of the list comes into sight. */
  readonly loadMore: () => void;
  /** Draws below the list that the next page is coming, or why it could not be read. */
  readonly renderFooter: () => ReactElement | undefined;
}

type Paging = "first" | "after";

/**
 * A query for a long list, which comes page by page as people scroll. All of them are read again when people have saved
 * something at the server.
 */
export const usePages = <Operation extends OperationType>(
  query: GraphQLTaggedNode,
  variables: Omit<GivenVariables<Operation>, Paging>,
  getPageInfo: (data: Operation["response"]) => PageInfo | null | undefined,
  { pageSize = DEFAULT_LOAD, tables = [], ...options }: PagesOptions = {},
): Pages<Operation["response"]> => {
  const firstPage = { ...variables, first: pageSize } as unknown as GivenVariables<Operation>;
  const result = useQuery<Operation>(query, firstPage, options, null);
  const environments = useContext(EnvironmentContext);
  const environment = environments[nameEnvironment(getRequest(query), Boolean(options.online))];
  const personId = useOwner();
  const readInfo = useStable(getPageInfo);

  const request = JSON.stringify([withCurrentMode(getRequest(query), firstPage), personId]);
  const list = useMemo(() => {
    const [asked] = JSON.parse(request) as [Operation["variables"]];
    return createPages<Operation>(environment, query, asked, readInfo);
  }, [environment, query, request, readInfo]);
  useInsertionEffect(list.keep, [list]);
  const { pages: several, loading, error } = useSyncExternalStore(list.subscribe, list.get);
  const { data } = result;
  const pages = useMemo(() => (several.length > 0 ? several : data === null ? [] : [data]), [several, data]);

  const readAgain = useEffectEvent(() => {
    if (data === null || result.loading || result.error) result.refresh();
    else void list.reload();
  });
  const getTables = useEffectEvent(() => tables);
  useEffect(() => {
    const close = list.open();
    const { name } = getRequest(query).params;
    const stop = SyncSubscriptionRegistry.subscribe(
      name,
      () => getTables(),
      () => readAgain(),
      true,
    );
    return () => {
      stop();
      close();
    };
  }, [list, query]);

  const retry = () => {
    result.retry();
    if (several.length > 0) void list.reload();
  };
  const load = (isUnseen = false) => {
    if (data !== null) void list.loadMore(data, isUnseen);
  };
  useNextTry(() => load(true), { loading, error });
  return {
    ...result,
    retry,
    pages,
    // A failed page doesn't wait for the next scroll.
    loadMore: () => {
      if (error === null) load();
    },
    renderFooter: () => {
      if (error === null) return loading ? <Loader size="small" /> : undefined;
      const offline = result.offline || isUnanswered(error);
      const failed = { ...result, data: null, loading: false, error, offline, retry: () => load() };
      return <QueryState query={failed} data={null} failed={t("The rest could not be loaded")} inline />;
    },
  };
};
