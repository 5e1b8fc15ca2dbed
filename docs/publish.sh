#!/bin/sh
# Publishes a release, a new one or an earlier one, on the web server of docs/nginx.conf: sh docs/publish.sh FOLDER
# FOLDER is a copy of what the build has written into dist/deployment.
set -e
cd "$1"

# A browser passes over a list that it has had before. With a new time it takes an earlier release, too.
sed -i "s/\"timestamp\": [0-9]*/\"timestamp\": $(date +%s)000/" site/ngsw.json

# Pages and lists come last, as they name the other files, and after the headers, which browsers keep with the page.
rsync -a --exclude 'index.html*' --exclude 'ngsw.json*' site/ /srv/orvanta/site/
cp headers.conf /srv/orvanta/
nginx -t -q
if [ -s /run/nginx.pid ]; then nginx -s reload; else nginx; fi
# It answers with the former headers for a moment more, and a browser would keep those with the new page.
sleep 2
rsync -a site/ /srv/orvanta/site/
