import type { ReactNode } from "react";
import { StyleSheet } from "react-native";
import { Text, useAppTheme } from "../../components";

interface Props {
  readonly error?: string | null;
  /** By which a field names the error as its description. */
  readonly errorId?: string;
  readonly children: ReactNode;
}

/** A field, and under it what is wrong with its value. */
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
