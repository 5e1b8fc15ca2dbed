document.body.textContent = 'The catalogue of the kit';
