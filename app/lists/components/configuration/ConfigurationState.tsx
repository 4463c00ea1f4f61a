import type { ReactNode } from "react";
import { Page } from "../../../components/Page";
import { type Query, QueryState } from "../../../graphql/client";
import { useHistory } from "../../../router";
import { ListErrorState } from "../ListErrorState";

interface Props<Data> {
  readonly query: Query<unknown>;
  readonly data: Data | null | undefined;
  /** Of the page as long as it has no form. */
  readonly title: string;
  readonly empty: string;
  readonly children: (data: Data) => ReactNode;
}

/**
 * Draws a form as soon as its data are read. While they can't be, it says why, in a page with the form's title and way
 * back.
 */
export const ConfigurationState = <Data,>({ title, ...state }: Props<Data>) => {
  const history = useHistory();
  const { data, query } = state;
  const content = <QueryState {...state} failed={<ListErrorState onRetry={query.retry} />} />;
  if (data != null || (query.loading && query.data === null)) return content;
  return (
    <Page title={title} parent={() => history.goBack()} scrolls={false}>
      {content}
    </Page>
  );
};
