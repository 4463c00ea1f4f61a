const SupportArticles = () => null;

export default SupportArticles;
