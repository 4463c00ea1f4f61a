import { type ReactElement, useContext, useEffect, useMemo, useRef, useState } from "react";
import { useSelector } from "react-redux";
import {
  createOperationDescriptor,
  type Disposable,
  getRequest,
  type GraphQLTaggedNode,
  type OperationType,
} from "relay-runtime";
import { Loader } from "../../components";
import { t } from "../../core/translator";
import { selectAuthedPersonId } from "../../state/auth/personAuth";
import { EnvironmentContext } from "./EnvironmentContext";
import { fetchQueryData } from "./fetchQueryData";
import { QueryState } from "./QueryState";
import { type GivenVariables, type Query, type QueryOptions, useQuery, withCurrentMode } from "./useQuery";

/** Records on a page. */
export const DEFAULT_LOAD = 20;

interface PageInfo {
  readonly hasNextPage: boolean;
  readonly endCursor?: string | null;
}

interface Pages<Data> extends Query<Data> {
  /** Those that are there, the first one included. */
  readonly pages: readonly Data[];
  /** For when the end of the list comes into sight. */
  readonly loadMore: () => void;
  /** Says below the list that more is coming, or why not. */
  readonly renderFooter: () => ReactElement | undefined;
}

type Paging = "first" | "after";

/** What came after the first page of a request. */
interface Further<Data> {
  readonly request: string;
  readonly pages: readonly Data[];
  readonly loading: boolean;
  readonly error: unknown;
}

/** A query for a long list, which comes page by page as people scroll. */
export const usePages = <Operation extends OperationType>(
  query: GraphQLTaggedNode,
  variables: Omit<GivenVariables<Operation>, Paging>,
  getPageInfo: (data: Operation["response"]) => PageInfo | null | undefined,
  options: QueryOptions = {},
): Pages<Operation["response"]> => {
  type Data = Operation["response"];
  const firstPage = { ...variables, first: DEFAULT_LOAD } as unknown as GivenVariables<Operation>;
  const result = useQuery<Operation>(query, firstPage, options);
  const environments = useContext(EnvironmentContext);
  const environment = options.online ? environments.online : environments.local;
  const personId = useSelector(selectAuthedPersonId);

  const request = JSON.stringify([withCurrentMode(getRequest(query), firstPage), personId]);
  const none: Further<Data> = { request, pages: [], loading: false, error: null };
  const [latest, setFurther] = useState(none);
  const further = latest.request === request ? latest : none;
  const { data } = result;
  const pages = useMemo(() => (data === null ? [] : [data, ...further.pages]), [data, further.pages]);

  // The rows read from the record store, which would forget them.
  const held = useRef<Disposable[]>([]);
  useEffect(
    () => () => {
      for (const hold of held.current) hold.dispose();
      held.current = [];
    },
    [request],
  );

  const load = async () => {
    const last = pages.at(-1);
    const info = last && getPageInfo(last);
    if (!info?.hasNextPage || further.loading) return;
    const update = (changes: Partial<Further<Data>>) =>
      setFurther((now) => (now.request === request ? { ...now, ...changes } : now));
    setFurther({ ...further, loading: true, error: null });
    const [asked] = JSON.parse(request) as [Operation["variables"]];
    const next = { ...asked, after: info.endCursor };
    try {
      held.current.push(environment.retain(createOperationDescriptor(getRequest(query), next)));
      const page = await fetchQueryData<Operation>(environment, query, next);
      // A server that fails answers without one.
      if (!page || !getPageInfo(page)) throw new Error("The answer has no page");
      update({ loading: false, pages: [...further.pages, page] });
    } catch (error) {
      update({ loading: false, error });
    }
  };
  const retry = () => void load();

  return {
    ...result,
    pages,
    // A failed page waits for a tap, not for the next scroll.
    loadMore: () => void (further.error === null && load()),
    renderFooter: () => {
      if (further.loading) return <Loader size="small" />;
      if (further.error === null) return undefined;
      const failed = { ...result, data: null, loading: false, error: further.error, retry };
      return <QueryState query={failed} data={null} failed={t("The rest could not be loaded")} inline />;
    },
  };
};
