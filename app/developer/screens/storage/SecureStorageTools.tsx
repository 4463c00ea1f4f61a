const SecureStorageTools = () => null;

export default SecureStorageTools;
