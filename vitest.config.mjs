export default {
  // Every checkout keeps a cache of its own, also where several share one node_modules folder.
  // Test projects ignore the setting at the top of this file, so a plugin hands it to them.
  plugins: [{ name: 'own-cache', config: () => ({ cacheDir: '.angular/vite' }) }],
};
