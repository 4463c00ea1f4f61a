import type { ReactNode } from "react";
import { EmptyState } from "../../components";
import { Page } from "../../components/Page";
import { ResponsiveSideDrawerFrame } from "../../components/SideDrawerFrame";
import { t } from "../../core/translator";

interface Props {
  readonly title: string;
  /** What there is to choose from. */
  readonly column: ReactNode;
  /** Stands beside the column as long as nothing is chosen. */
  readonly content?: ReactNode;
}

/** The start of an area with lists. */
export const ModuleStart = ({ title, column, content = <NoSelectedList /> }: Props) => (
  <Page title={title} scrolls={false}>
    <ResponsiveSideDrawerFrame drawer={column} content={content} />
  </Page>
);

const NoSelectedList = () => (
  <EmptyState
    header={t("Get started, select a list")}
    caption={t("Completing tasks contributes to team's success.")}
  />
);
