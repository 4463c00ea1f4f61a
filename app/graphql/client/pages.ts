import {
  createOperationDescriptor,
  type Disposable,
  getRequest,
  type GraphQLTaggedNode,
  type IEnvironment,
  type OperationType,
} from "relay-runtime";
import { logGeneral } from "../../core/logging";
import { createQueue } from "../../platform/createQueue";
import { createListeners } from "../../platform/listeners";
import { fetchQueryData } from "./fetchQueryData";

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
  // Keeps the read pages in the record store, which drops what nobody holds.
  let held: readonly Disposable[] = [];

  const report = (news: Partial<Loaded<Page>>) => {
    loaded = { ...loaded, ...news };
    changes.tell();
  };
  const hold = (next: readonly Disposable[]) => {
    for (const former of held) if (!next.includes(former)) former.dispose();
    held = next;
  };

  /** Reads on after `pages` until there are `count` pages, or no more. */
  const read = async (pages: readonly Page[], count: number): Promise<void> => {
    const found = [...pages];
    const holds: Disposable[] = [];
    try {
      while (found.length < count) {
        const info = found.length > 0 ? getPageInfo(found.at(-1)) : null;
        if (info && !info.hasNextPage) break;
        const asked = info ? { ...variables, after: info.endCursor } : variables;
        holds.push(environment.retain(createOperationDescriptor(getRequest(query), asked)));
        const page = await fetchQueryData<Operation>(environment, query, asked);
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
    if (!isOpen) hold([]);
    report({ pages: found.length > 1 ? found : [] });
  };

  return {
    subscribe: changes.add,
    get: (): Loaded<Page> => loaded,

    /** Called when the list appears. Gives the function to call when it goes. */
    open: () => {
      isOpen = true;
      return () => {
        isOpen = false;
        hold([]);
      };
    },

    loadMore: async (first: Page): Promise<void> => {
      const getPages = () => (loaded.pages.length > 0 ? loaded.pages : [first]);
      if (loaded.loading || !getPageInfo(getPages().at(-1))?.hasNextPage) return;
      report({ loading: true, error: null });
      try {
        await inTurn(() => read(getPages(), getPages().length + 1));
        report({ loading: false });
      } catch (error) {
        report({ loading: false, error });
      }
    },

    /**
     * Reads all pages again. They change together, so that no row is missing or there twice in between. When one can't
     * be read, all stay as they are. Whoever asks while a reload still waits for its turn gets that one.
     */
    reload: (): Promise<void> =>
      (nextReload ??= inTurn(() => {
        nextReload = null;
        return read([], Math.max(loaded.pages.length, 1));
      }).catch((error: unknown) => logGeneral.error("PAGES_NOT_READ_AGAIN", error))),
  };
};
