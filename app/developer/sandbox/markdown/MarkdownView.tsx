import { Text } from "../../../components/Text";

export const MarkdownView = ({ content }: { readonly content: string }) => <Text>{content}</Text>;
