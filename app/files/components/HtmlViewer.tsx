import { lightTheme, ROWS_COLUMN } from "../../components";
import { WebView } from "../../components/WebView/WebView";
import type { ViewerProps } from "./types";

type Props = Pick<ViewerProps, "fileInfo" | "isFullScreen" | "onFullScreenPress" | "disableHeader">;

const { BACK, FORWARD, REFRESH } = WebView.ACTIONS;
const ACTIONS = [BACK, FORWARD, REFRESH];

/** Dark on white in both themes, since the company may have coloured its texts. Short lines are easier to read. */
const STYLE = `
  body {
    box-sizing: border-box; max-width: ${ROWS_COLUMN.maxWidth}px; margin: 0 auto; padding: 8px 24px;
    font: 16px/1.5 sans-serif; color: ${lightTheme.colors.gray800};
  }
  h1, h2, h3 { line-height: 1.25 }
  img { max-width: 100%; height: auto }
`;

const toDocument = (content: string): string =>
  `<html><head><meta name="viewport" content="width=device-width, initial-scale=1"><style>${STYLE}</style></head><body>${content}</body></html>`;

/** Shows a page that the company has written. */
export const HtmlViewer = ({ fileInfo, isFullScreen, onFullScreenPress, disableHeader = false }: Props) => (
  <WebView
    enableHeader={!disableHeader}
    accessibilityLabel={fileInfo.name ?? undefined}
    enabledActions={ACTIONS}
    onFullScreenPress={onFullScreenPress}
    expanded={isFullScreen}
    // Pages of the library can contain films of other websites, which need scripts. Announcements are only read.
    javaScriptEnabled={!disableHeader}
    source={{ html: toDocument(fileInfo.html ?? "") }}
  />
);
