import { StyleSheet, View } from "react-native";
import { t } from "../../core/translator";
import { Button } from "../Button";
import { EmptyState, ErrorState } from "../EmptyState";
import { ThemeProvider, darkTheme } from "../theme";

interface Props {
  readonly header: string;
  readonly caption?: string;
  readonly onRetry?: () => void;
  readonly close?: () => void;
}

/** Stands where the live picture would be, which is dark in both themes. */
export const CameraMessage = ({ header, caption, onRetry, close }: Props) => (
  <ThemeProvider value={darkTheme}>
    <View style={styles.place}>
      {onRetry ? (
        <ErrorState header={header} caption={caption} onRetry={onRetry} />
      ) : (
        <EmptyState icon="camera-off-outline" header={header} caption={caption}>
          {close && <Button onPress={close}>{t("Close")}</Button>}
        </EmptyState>
      )}
    </View>
  </ThemeProvider>
);

const styles = StyleSheet.create({
  place: { flex: 1, backgroundColor: darkTheme.colors.background },
});
