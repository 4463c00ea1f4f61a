import type { ComponentProps } from "react";
import { RecordPage } from "../../../graphql/client";
import { useHistory } from "../../../router";
import { ListErrorState } from "../ListErrorState";

type Props<Data> = Pick<
  ComponentProps<typeof RecordPage<Data>>,
  "query" | "data" | "title" | "empty" | "children"
>;

/**
 * Draws a form as soon as its data are read. While they can't be, it says why, in a page with the form's title and way
 * back.
 */
export const ConfigurationState = <Data,>(props: Props<Data>) => {
  const history = useHistory();
  return (
    <RecordPage
      {...props}
      parent={() => history.goBack()}
      failed={<ListErrorState onRetry={props.query.retry} />}
    />
  );
};
