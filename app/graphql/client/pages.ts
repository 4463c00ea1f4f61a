import {
  createOperationDescriptor,
  type Disposable,
  getRequest,
  type GraphQLTaggedNode,
  type IEnvironment,
  type OperationDescriptor,
  type OperationType,
} from "relay-runtime";
import { logGeneral } from "../../core/logging";
import { createQueue } from "../../platform/createQueue";
import { createListeners } from "../../platform/listeners";
import { dropFormerRecords, keepFormerRecords } from "./formerRecords";

export interface PageInfo {
  readonly hasNextPage: boolean;
  readonly endCursor?: string | null;
}

interface Loaded<Page> {
  /** All pages read so far, once there are several. A single one stays with the query that read it. */
  readonly pages: readonly Page[];
  /** The next page is being read. */
  readonly loading: boolean;
  /** Why the next page could not be read, or null. */
  readonly error: unknown;
}

/** A page whose records the store keeps. It drops what nobody holds. */
interface Held extends Disposable {
  readonly operation: OperationDescriptor;
}

/** The pages of one long list, as far as people have scrolled. `variables` are those of the first page. */
export const createPages = <Operation extends OperationType>(
  environment: IEnvironment,
  query: GraphQLTaggedNode,
  variables: Operation["variables"],
  getPageInfo: (page: Operation["response"]) => PageInfo | null | undefined,
) => {
  type Page = Operation["response"];
  const changes = createListeners<void>();
  const inTurn = createQueue();
  let loaded: Loaded<Page> = { pages: [], loading: false, error: null };
  let isOpen = false;
  let nextReload: Promise<void> | null = null;
  let isKept = false;
  let held: readonly Held[] = [];

  const report = (news: Partial<Loaded<Page>>) => {
    loaded = { ...loaded, ...news };
    changes.tell();
  };
  const hold = (next: readonly Held[]) => {
    for (const former of held) if (!next.includes(former)) former.dispose();
    held = next;
  };
  const retain = (operation: OperationDescriptor): Held => ({ operation, ...environment.retain(operation) });
  const letGo = () => {
    if (!isKept) return hold([]);
    for (const page of held) {
      keepFormerRecords(environment, page.operation);
      page.dispose();
    }
  };

  /** Reads on after `pages` until there are `count` pages, or no more. */
  const read = async (pages: readonly Page[], count: number): Promise<void> => {
    const found = [...pages];
    const holds: Held[] = [];
    try {
      while (found.length < count) {
        const info = found.length > 0 ? getPageInfo(found.at(-1)) : null;
        if (info && !info.hasNextPage) break;
        const asked = info ? { ...variables, after: info.endCursor } : variables;
        const created = createOperationDescriptor(getRequest(query), asked);
        const { identifier } = created.request;
        // The same one when a page is read again: what it has drawn finds its former records by it.
        const known = held.find(({ operation }) => operation.request.identifier === identifier);
        const operation = known?.operation ?? created;
        holds.push(retain(operation));
        await environment.execute({ operation }).toPromise();
        dropFormerRecords(operation);
        const page = environment.lookup(operation.fragment).data as Page | undefined;
        // Some server errors come as an answer without a page.
        if (!page || !getPageInfo(page)) throw new Error("The answer has no page");
        found.push(page);
      }
    } catch (error) {
      for (const one of holds) one.dispose();
      throw error;
    }
    hold([...(pages.length > 0 ? held : []), ...holds]);
    // The list was closed while its pages came.
    if (!isOpen) letGo();
    report({ pages: found.length > 1 ? found : [] });
  };

  /**
   * Reads all pages again. They change together, so that no row is missing or there twice in between. When one can't
   * be read, all stay as they are. Whoever asks while a reload still waits for its turn gets that one.
   */
  const reload = (): Promise<void> =>
    (nextReload ??= inTurn(() => {
      nextReload = null;
      return read([], Math.max(loaded.pages.length, 1));
    }).catch((error: unknown) => logGeneral.error("PAGES_NOT_READ_AGAIN", error)));

  return {
    subscribe: changes.add,
    get: (): Loaded<Page> => loaded,

    /** Like `keep` of a query's observer. */
    keep: () => {
      isKept = true;
      return () => void (isKept = false);
    },

    /** Called when the list appears. Gives the function to call when it goes. */
    open: () => {
      isOpen = true;
      held = held.map(({ operation }) => retain(operation));
      if (held.length > 0) void reload();
      return () => {
        isOpen = false;
        letGo();
      };
    },

    /** With `isUnseen` it goes on saying why the last try failed until this one has succeeded. */
    loadMore: async (first: Page, isUnseen = false): Promise<void> => {
      const getPages = () => (loaded.pages.length > 0 ? loaded.pages : [first]);
      if (loaded.loading) return;
      if (!getPageInfo(getPages().at(-1))?.hasNextPage) {
        if (loaded.error !== null) report({ error: null });
        return;
      }
      report({ loading: true, error: isUnseen ? loaded.error : null });
      try {
        await inTurn(() => read(getPages(), getPages().length + 1));
        report({ loading: false, error: null });
      } catch (error) {
        report({ loading: false, error });
      }
    },

    reload,
  };
};
