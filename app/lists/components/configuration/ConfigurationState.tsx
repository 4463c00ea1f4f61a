import type { ComponentProps } from "react";
import { RecordPage } from "../../../graphql/client";
import { useHistory } from "../../../router";
import { ListErrorState } from "../ListErrorState";

type Props<Data> = Pick<
  ComponentProps<typeof RecordPage<Data>>,
  "query" | "data" | "title" | "empty" | "children"
>;

/** A form with what it is about, or why there is none, with the way back that the form would have. */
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
