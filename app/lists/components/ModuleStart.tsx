import type { ReactNode } from "react";
import { EmptyState } from "../../components";
import { Page } from "../../components/Page";
import { ResponsiveSideDrawerFrame } from "../../components/SideDrawerFrame";
import { t } from "../../core/translator";

interface Props {
  readonly title: string;
  /** The list of things to choose from. */
  readonly column: ReactNode;
  /** Shown beside the column until something is chosen. */
  readonly content?: ReactNode;
}

/** The first screen of an area that works with lists. */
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
