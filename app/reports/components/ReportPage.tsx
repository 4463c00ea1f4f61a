import type { ComponentProps } from "react";
import { Page } from "../../components/Page";
import { closeReport } from "../../items/navigation/reportsPaths";
import { useHistory } from "../../router";
import { ReportsMenuButton } from "./ReportsMenuButton";

interface Props extends Pick<ComponentProps<typeof Page>, "title" | "actions" | "children"> {
  /** Whether the report can also cover other locations. */
  readonly hasLocations?: boolean;
}

/** Has a "Back" button also while the report is loading or could not be loaded. */
export const ReportPage = ({ hasLocations = false, actions, ...page }: Props) => {
  const history = useHistory();
  return (
    <Page
      {...page}
      parent={() => closeReport(history)}
      scrolls={false}
      actions={
        <>
          {hasLocations && <ReportsMenuButton />}
          {actions}
        </>
      }
    />
  );
};
