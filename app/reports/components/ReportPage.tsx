import type { ComponentProps } from "react";
import { Page } from "../../components/Page";
import { closeReport } from "../../items/navigation/reportsPaths";
import { useHistory } from "../../router";
import { ReportsMenuButton } from "./ReportsMenuButton";

interface Props extends Pick<ComponentProps<typeof Page>, "title" | "actions" | "children"> {
  /** Whether it can also show the numbers of other locations. */
  readonly hasLocations?: boolean;
}

/** Always with a way back, also while there is nothing to show. */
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
