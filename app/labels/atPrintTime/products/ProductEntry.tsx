export const ProductEntry = () => null;
