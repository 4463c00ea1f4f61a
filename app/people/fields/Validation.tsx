import type { ReactNode } from "react";
import { StyleSheet } from "react-native";
import { Text, useAppTheme } from "../../components";

interface Props {
  readonly error?: string | null;
  /** Id of the error's text, for the `aria-describedby` of the field. */
  readonly errorId?: string;
  readonly children: ReactNode;
}

/** Shows the error below its field. */
export const Validation = ({ error, errorId, children }: Props) => {
  const { colors } = useAppTheme();
  return (
    <>
      {children}
      {!!error && (
        <Text id={errorId} role="alert" variant="caption" style={[styles.error, { color: colors.error }]}>
          {error}
        </Text>
      )}
    </>
  );
};

const styles = StyleSheet.create({ error: { marginHorizontal: 16, marginBottom: 12 } });
