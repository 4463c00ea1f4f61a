import { type ReactNode, useRef, useState } from "react";
import { type StyleProp, StyleSheet, View, type ViewStyle } from "react-native";
import { t } from "../../core/translator";
import { systemAlert } from "../../platform/alert";
import { links } from "../../platform/links";
import {
  BLANK_URL,
  type PageControls,
  type PageSource,
  type PageState,
  PageView,
  type PageViewProps,
  checkIsPageAddress,
  showsOtherSites,
} from "../../platform/pageView";
import { Button } from "../Button";
import { EmptyState, ErrorState } from "../EmptyState";
import { Loader } from "../Loader";
import { Spinner } from "../Spinner";
import { Text } from "../Text";
import { layoutMetrics, lightTheme, useAppTheme } from "../theme";
import { WEB_VIEW_ACTIONS, type WebViewAction, WebViewHeader } from "./WebViewHeader";

interface Props extends Pick<PageViewProps, "javaScriptEnabled" | "injectedJavaScript" | "message"> {
  readonly source?: PageSource;
  /** The title in the header. By default it is the page's own. */
  readonly title?: string;
  readonly enableHeader?: boolean;
  /** Keeps the footer on screen. Otherwise it only shows while a page loads. */
  readonly enableFooter?: boolean;
  readonly enabledActions?: readonly WebViewAction[];
  readonly onClosePress?: () => void;
  readonly onFullScreenPress?: () => void;
  /** The web view fills the screen already. */
  readonly expanded?: boolean;
  /** Offers to open the page in a browser. The button is in the title bar, which comes with `MODIFY_URL`. */
  readonly allowOpenExternal?: boolean;
  /** The address is neither our server's nor our help's, so that a browser has to open it beside the application. */
  readonly isOtherSite?: boolean;
  /** What people should know before a browser opens the page. */
  readonly outsideCaption?: string;
  readonly renderLoading?: () => ReactNode;
  /** Names the page where it has no title. */
  readonly accessibilityLabel?: string;
  readonly style?: StyleProp<ViewStyle>;
}

/** What is known of the page. The texts are null until it reports. */
interface State extends Omit<PageState, "url" | "title"> {
  readonly url: string | null;
  readonly title: string | null;
  /** A page is on its way, also behind one that can be seen. */
  readonly pageLoading: boolean;
  readonly shouldReloadOnBack: boolean;
  readonly hasFailed: boolean;
  /** Each number has a page view of its own, which begins at the source. */
  readonly reloads: number;
}

const START: Omit<State, "reloads"> = {
  url: null,
  title: null,
  loading: true,
  pageLoading: false,
  canGoBack: false,
  canGoForward: false,
  shouldReloadOnBack: false,
  hasFailed: false,
};

/** Page views put a slash behind a bare domain. */
const isOtherPage = (address: string, url: string): boolean =>
  address.replace(/\/$/, "") !== url.replace(/\/$/, "");

/** Shows a web page or a document, with the ways through it that are asked for. */
export const WebView = ({
  source = {},
  title,
  enableHeader = false,
  enableFooter = false,
  enabledActions = [],
  onClosePress,
  onFullScreenPress,
  expanded = false,
  allowOpenExternal = false,
  isOtherSite = false,
  outsideCaption,
  renderLoading,
  accessibilityLabel = t("Web page"),
  style,
  ...rest
}: Props) => {
  const { colors } = useAppTheme();
  const page = useRef<PageControls>(null);
  const [state, setState] = useState<State>({ ...START, reloads: 0 });
  const { uri, html } = source;
  const { url, loading, pageLoading, hasFailed } = state;
  const isOutside = isOtherSite && !showsOtherSites;
  const isRefused = uri != null && !checkIsPageAddress(uri);

  const update = (changes: Partial<State>) => setState((current) => ({ ...current, ...changes }));
  const startAgain = () => setState(({ reloads }) => ({ ...START, reloads: reloads + 1 }));

  const onNavigationStateChange = (report: PageState) => {
    // After a redirect, or a link in a document, there may be no history and yet a way back.
    const hasLeft = uri ? isOtherPage(uri, report.url) : Boolean(html) && report.url !== BLANK_URL;
    const shouldReloadOnBack = !report.canGoBack && hasLeft;
    update({ ...report, canGoBack: report.canGoBack || shouldReloadOnBack, shouldReloadOnBack });
  };

  const openOutside = async () => {
    const address = uri ?? "";
    try {
      if (await links.canOpen(address)) return await links.open(address);
    } catch {
      // People are told the same as for an address that no program can open.
    }
    systemAlert.show(`Unable to open this URL: ${address}`, "");
  };

  const getContent = () => {
    if (isOutside)
      return (
        <EmptyState
          icon="open-in-new"
          header={t("This page opens in your browser.")}
          caption={outsideCaption}
        >
          <Button onPress={openOutside}>{t("Open in browser")}</Button>
        </EmptyState>
      );
    if (isRefused || hasFailed)
      return (
        <ErrorState
          header={t("This page could not be opened")}
          caption={isRefused ? undefined : t("It may need a connection to the internet.")}
          onRetry={isRefused ? undefined : startAgain}
        />
      );
    return (
      <>
        <View style={styles.page}>
          <PageView
            {...rest}
            key={state.reloads}
            ref={page}
            source={source}
            accessibilityLabel={title || state.title || accessibilityLabel}
            onNavigationStateChange={onNavigationStateChange}
            onLoad={(load) => update({ pageLoading: load.loading, title: load.title })}
            onError={() => update({ hasFailed: true, loading: false, pageLoading: false })}
          />
        </View>
        {loading && <View style={styles.loading}>{renderLoading?.() ?? <Loader />}</View>}
      </>
    );
  };

  return (
    <View style={[styles.view, style]}>
      {enableHeader && (
        <WebViewHeader
          title={title || state.title}
          url={url ?? uri}
          actions={isOutside ? [WEB_VIEW_ACTIONS.MODIFY_URL] : enabledActions}
          canGoBack={state.canGoBack}
          canGoForward={state.canGoForward && !hasFailed}
          expanded={expanded}
          // The history goes with a page view that has failed.
          onBack={() => (state.shouldReloadOnBack || hasFailed ? startAgain() : page.current?.goBack())}
          onForward={() => page.current?.goForward()}
          onRefresh={() => (url === BLANK_URL || hasFailed ? startAgain() : page.current?.reload())}
          onClosePress={onClosePress}
          onFullScreenPress={onFullScreenPress}
          onOpenExternal={allowOpenExternal ? openOutside : undefined}
        />
      )}
      <View style={styles.content}>{getContent()}</View>
      {(enableFooter || pageLoading) && (
        <View style={[styles.footer, { borderTopColor: colors.divider }]}>
          <Text variant="caption" numberOfLines={1} style={styles.address}>
            {url}
          </Text>
          {pageLoading && <Spinner size="small" color={colors.primaryTheme.blue} />}
        </View>
      )}
    </View>
  );
};

WebView.ACTIONS = WEB_VIEW_ACTIONS;

// Pages are made for white paper, also where the application is dark.
const PAPER = lightTheme.colors.white1;

const styles = StyleSheet.create({
  view: { flex: 1 },
  content: { flex: 1 },
  page: { flex: 1, backgroundColor: PAPER },
  loading: { position: "absolute", inset: 0, backgroundColor: PAPER },
  footer: {
    minHeight: 28,
    flexDirection: "row",
    alignItems: "center",
    gap: 8,
    paddingHorizontal: layoutMetrics.padding.med,
    borderTopWidth: 1,
  },
  address: { flex: 1 },
});
