// What this app talks to. It is read at every start: change it beside index.html, no new build is needed.
// Addresses may be relative to this folder. What is left out keeps the value that README.md names.
window.settings = {
  server: '/shoes',
}
