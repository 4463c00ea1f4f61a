/*
 * Searches the library while somebody types. The field shows `text` at once, and its deferred copy
 * `sought` goes both to `SearchResults`, which looks through the graph on the device, and to
 * `LockedFolders`, which asks the server. Choosing a folder closes the dialog, while opening a
 * file or its actions doesn't call `cancel`, so the results remain.
 */
import { useDeferredValue, useEffect, useRef, useState } from "react";
import { StyleSheet, TextInput, type TextInputInstance, View } from "react-native";
import {
  type AppTheme,
  IconButton,
  type PopupProps,
  typography,
  useAppTheme,
  useDynamicStyleSheet,
} from "../../components";
import { DialogFrame } from "../../components/portal/Layer";
import { useEndWhenClosed } from "../../components/portal/useEndWhenClosed";
import { useStable } from "../../components/useStable";
import { t } from "../../core/translator";
import { QueryState } from "../../graphql/client";
import type { InfoInteractions } from "../infoInteractions";
import type { FolderNode } from "../tree";
import { useFilesGraph } from "../useFilesGraph";
import { LockedFolders } from "./LockedFolders";
import { SearchResults } from "./SearchResults";

interface Props
  extends PopupProps, Pick<InfoInteractions, "openFolder" | "openFileActions" | "openFileViewer"> {}

export const SearchModal = ({ openFolder, openFileActions, openFileViewer, open, cancel }: Props) => {
  const { colors } = useAppTheme();
  const styles = useDynamicStyleSheet(sheet);
  const field = useRef<TextInputInstance>(null);
  // The empty list of dependencies limits this to the moment the dialog appears. Effects run after
  // the field is mounted, so the ref is set by then.
  useEffect(() => field.current?.focus(), []);
  const [text, setText] = useState("");
  // Deferred, so that a typed letter shows before what it finds.
  const sought = useDeferredValue(text);
  const { graph, query } = useFilesGraph();
  useEndWhenClosed({ open, cancel });
  // `SearchResults` is memoized and needs the same function each time. A plain arrow function
  // would be new on every render and make it draw again even while `sought` hasn't changed.
  // Closing is part of it, as the folder opens outside this dialog.
  const openAndLeave = useStable((folder: Pick<FolderNode, "id">) => {
    openFolder(folder);
    cancel();
  });
  // The results can lag behind the field: just after "plan" is typed they may still be those for
  // "pla". `aria-busy` marks that moment. Without a search text, the server isn't asked about
  // locked folders.
  return (
    <DialogFrame accessibilityLabel={t("Search")} onDismiss={cancel} style={styles.screen}>
      <View style={styles.header}>
        <IconButton iconName="arrow-left" accessibilityLabel={t("Back button")} onPress={cancel} />
        <TextInput
          ref={field}
          role="searchbox"
          aria-label={t("Search")}
          placeholder={t("Search...")}
          placeholderTextColor={colors.placeholder}
          autoCapitalize="none"
          autoCorrect={false}
          value={text}
          onChangeText={setText}
          style={styles.input}
        />
        {text !== "" && (
          <IconButton
            iconName="close-circle-outline"
            accessibilityLabel={t("Clear input")}
            onPress={() => {
              // The button goes away together with the text, and pressing it may have taken the
              // focus, so the field gets it back for typing on.
              setText("");
              field.current?.focus();
            }}
          />
        )}
      </View>
      <QueryState query={query} data={graph}>
        {(shown) => (
          <View aria-busy={sought !== text} style={styles.results}>
            <SearchResults
              graph={shown}
              text={sought}
              openFolder={openAndLeave}
              openFileActions={openFileActions}
              openFileViewer={openFileViewer}
            />
          </View>
        )}
      </QueryState>
      {sought !== "" && <LockedFolders search={sought} />}
    </DialogFrame>
  );
};

/**
 * `minWidth: 0` lets the field shrink beside the two buttons on a narrow screen instead of pushing
 * them out.
 */
const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    screen: { backgroundColor: colors.surface },
    header: {
      flexDirection: "row",
      alignItems: "center",
      gap: 8,
      padding: 8,
      paddingTop: 16,
      borderBottomWidth: 1,
      borderBottomColor: colors.divider,
    },
    results: { flex: 1 },
    input: { ...typography.h6, flex: 1, minWidth: 0, minHeight: 48, color: colors.text, outlineWidth: 0 },
  });
