/*
 * Keeps the text that a component brings along, and shows it in a panel titled Docs. The provider
 * hands the load and clear functions to the components below it; loading sets the state, and an
 * effect then registers the panel. The panel reads its text from the context when it is drawn.
 */
import { type ComponentType, type ReactNode, use, useEffect, useMemo, useState } from "react";
import { StyleSheet, View } from "react-native";
import { Text } from "../../../components/Text";
import { useSandbox } from "../core/Sandbox";
import { useTheme } from "../core/theme";
import type { SandboxPlugin } from "../types";
import { DocsPluginContext } from "./DocsPluginContext";

type Renderer = ComponentType<{ readonly content: string }>;

interface Options {
  readonly renderer?: Renderer;
}

interface Props {
  readonly options?: Options;
  readonly children: ReactNode;
}

const DocsPluginContextProvider = ({ options, children }: Props) => {
  // An object, so that the effect runs even if two components have the same text.
  const [loaded, setLoaded] = useState<{ readonly document: string } | null>(null);
  const { registerComponentPanel } = useSandbox();
  const renderer = options?.renderer;
  useEffect(() => {
    // Blank text gets no panel. Clearing takes none away; that happens when another component
    // becomes active.
    if (loaded?.document.trim())
      registerComponentPanel({
        id: "docs",
        title: "Docs",
        component: () => <DocumentContainer renderer={renderer} />,
      });
  }, [loaded, renderer, registerComponentPanel]);
  // Made once, so that both functions stay the same. The effect in useDoc depends on them: with
  // new ones at each drawing, loading would draw again and start that effect again, without end.
  const [actions] = useState(() => ({
    loadDocument: (document: string) => setLoaded({ document }),
    clearDocument: () => setLoaded(null),
  }));
  const state = useMemo(() => ({ document: loaded?.document ?? null, ...actions }), [loaded, actions]);
  return <DocsPluginContext value={state}>{children}</DocsPluginContext>;
};

/**
 * An undefined renderer falls back to the plain text of Document.
 */
const DocumentContainer = ({ renderer: Shown = Document }: { readonly renderer?: Renderer }) => (
  <Shown content={use(DocsPluginContext).document ?? ""} />
);

const Document = ({ content }: { readonly content: string }) => {
  const { colors } = useTheme();
  return (
    <View style={[styles.document, { backgroundColor: colors.background }]}>
      <Text style={{ color: colors.text }}>{content}</Text>
    </View>
  );
};

/** Shows the document that a component brings along. */
export const docsPlugin = {
  id: "docs",
  provider: DocsPluginContextProvider,
  configure: (options: Options): SandboxPlugin => ({ ...docsPlugin, options }),
};

const styles = StyleSheet.create({ document: { flex: 1, padding: 16 } });
