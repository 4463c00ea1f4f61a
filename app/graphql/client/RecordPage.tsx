import type { ComponentProps } from "react";
import { Page } from "../../components/Page";
import { useDimensions } from "../../components/theme";
import { QueryState } from "./QueryState";

interface Props<Data>
  extends
    Omit<ComponentProps<typeof QueryState<Data>>, "mustBeNew" | "needsConnection" | "inline">,
    Pick<ComponentProps<typeof Page>, "title" | "parent" | "parentLabel" | "parentIcon"> {
  /**
   * The record comes from the server, which can take its time. So the way back is there while the record is loading.
   */
  readonly isOnServer?: boolean;
  /** On wide screens the record stands beside a column, whose bar is enough. */
  readonly isBesideColumn?: boolean;
}

/**
 * The frame of one record. The record draws a bar of its own; while it is loading, gone or out of reach, this page has the
 * way back.
 */
export const RecordPage = <Data,>({ isOnServer = false, isBesideColumn = false, ...props }: Props<Data>) => {
  const { title, parent, parentLabel, parentIcon, ...state } = props;
  const { isMobile } = useDimensions();
  const isAboutToShow = state.query.loading && state.query.data === null && !isOnServer;
  const content = <QueryState {...state} />;
  if (state.data != null || isAboutToShow || (isBesideColumn && !isMobile)) return content;
  return (
    <Page {...{ title, parent, parentLabel, parentIcon }} scrolls={false}>
      {content}
    </Page>
  );
};
