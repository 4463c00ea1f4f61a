import type { ReactNode } from "react";
import { CollapsingPage } from "../../platform/collapsing";
import { useAppTheme } from "../theme";
import { HEADER_HEIGHT, MIN_HEADER_HEIGHT, SUBTITLE_HEIGHT } from "./constants";
import { Header, type HeaderProps } from "./Header";

interface Props extends HeaderProps {
  /** The content of the page, below the header. */
  readonly content: ReactNode;
}

/** The tall header of a full-screen flow, which shrinks to an ordinary bar while the page scrolls up. */
export const CollapsibleAppBar = ({ content, ...header }: Props) => {
  const { colors } = useAppTheme();
  const { subTitle } = header;
  const headerHeight = HEADER_HEIGHT + (subTitle === undefined ? 0 : SUBTITLE_HEIGHT);
  const minHeaderHeight = MIN_HEADER_HEIGHT + (subTitle === undefined ? 0 : SUBTITLE_HEIGHT / 2);
  return (
    <CollapsingPage
      distance={headerHeight - minHeaderHeight}
      header={<Header {...header} headerHeight={headerHeight} minHeaderHeight={minHeaderHeight} />}
      contentContainerStyle={{ flexGrow: 1, paddingTop: headerHeight }}
      style={{ backgroundColor: colors.background }}
    >
      {content}
    </CollapsingPage>
  );
};
