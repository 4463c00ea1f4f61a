import type { ComponentProps, ReactNode } from "react";
import { t } from "../../core/translator";
import { type Query, RecordPage } from "../../graphql/client";
import { FadingAppBarView } from "./FadingAppBarView";
import { SomethingWentWrong } from "./SomethingWentWrong";

type Bar = ComponentProps<typeof FadingAppBarView>;
type ScrollProps = Parameters<Bar["render"]>[0]["scrollProps"];

interface Props<Data> extends Omit<Bar, "render"> {
  readonly query: Query<unknown>;
  readonly data: Data | null | undefined;
  /** Says that the record is gone, where it isn't a request. */
  readonly goneText?: string;
  readonly children: (data: Data, scrollProps: ScrollProps) => ReactNode;
}

/** The frame of the screen of one request, which may be gone by the time somebody opens it. */
export const RequestFrame = <Data,>({
  query,
  data,
  goneText = t("This request is not there any more."),
  children,
  ...bar
}: Props<Data>) => (
  <RecordPage
    title={bar.title}
    parent={bar.onLeftIconPress}
    parentLabel={bar.leftIconAccessibilityLabel ?? t("Go back")}
    parentIcon={bar.leftIcon}
    isOnServer
    query={query}
    data={data}
    empty={<SomethingWentWrong header={goneText} caption="" />}
    failed={<SomethingWentWrong caption={t("Unable to load the request.")} retry={query.retry} />}
  >
    {(found) => <FadingAppBarView {...bar} render={({ scrollProps }) => children(found, scrollProps)} />}
  </RecordPage>
);
