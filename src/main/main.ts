console.log("The first scene comes here.");
