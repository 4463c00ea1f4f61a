/*
 * Loads the company's links and draws them as a bar, and opens the pressed one in a dialog. The
 * early read and the component use the same query, and `QueryState` passes the links on to the
 * bar.
 */
import { graphql } from "react-relay";
import { usePromisePortal } from "../../components";
import { openOrTell } from "../../components/openOrTell";
import { logGeneral } from "../../core/logging";
import { t } from "../../core/translator";
import { fetchQueryData, localEnvironment, QueryState, useLiveQuery } from "../../graphql/client";
import type { ExternalLinksQuery } from "./__generated__/ExternalLinksQuery.graphql";
import { ExternalLinksBar } from "./ExternalLinksBar";

const QUERY = graphql`
  query ExternalLinksQuery {
    externalLinks {
      id
      name
      uri
      iconName
    }
  }
`;

/** Reads the links in advance, so that they are there when they are drawn. */
export const readExternalLinks = () => fetchQueryData<ExternalLinksQuery>(localEnvironment, QUERY, {});

/** The company's links to other websites, such as its payroll. */
export const ExternalLinks = () => {
  const { showPortalAsync } = usePromisePortal();
  const query = useLiveQuery<ExternalLinksQuery>(QUERY, {});
  const show = async (uri: string, title: string) => {
    // Loaded at the first press, so that the bar can be drawn without the code of the web view. If
    // loading fails, the rejection goes through `show` to `openOrTell`.
    const { ExternalLinkWebView } = await import("./ExternalLinkWebView");
    await showPortalAsync(ExternalLinkWebView, { uri, title });
    // Reached only when the import and the portal's promise have both resolved; a rejection leaves
    // no entry in the log.
    logGeneral("External Link Usage", { linkTitle: title });
  };
  return (
    <QueryState
      inline
      query={query}
      data={query.data?.externalLinks}
      failed={t("The links could not be read")}
    >
      {(links) => (
        <ExternalLinksBar links={links} onPress={(uri, name) => void openOrTell(() => show(uri, name))} />
      )}
    </QueryState>
  );
};
